// The legal pages of a local installation. A maker's own web site takes their place by a setting of the build.
const texts = {
  terms: {
    CN: [
      '用户协议',
      '本应用供学校的学生练习珠心算，账号由学校发放。',
      '请保管好密码，不要把账号借给别人。',
      '学校可以开放或关闭部分栏目。',
      '练习成绩只用来帮助学习。',
    ],
    EN: [
      'Terms of use',
      'This app lets the pupils of a school practise abacus and mental arithmetic. Accounts come from the school.',
      "Keep your password to yourself and don't lend your account to anybody.",
      'The school may open and close parts of the app.',
      'Results are only used to help you learn.',
    ],
    KOR: [
      '이용약관',
      '이 앱은 학교 학생이 주산과 암산을 연습하기 위한 것이며, 아이디는 학교에서 발급합니다.',
      '비밀번호를 잘 지키고 아이디를 다른 사람에게 빌려주지 마세요.',
      '학교는 일부 메뉴를 열거나 닫을 수 있습니다.',
      '연습 결과는 학습을 돕는 데에만 쓰입니다.',
    ],
    RUS: [
      'Условия использования',
      'Приложение помогает ученикам школы тренировать устный счёт и счёт на абакусе. Логин и пароль выдаёт школа.',
      'Храните пароль в тайне и никому не давайте свой логин.',
      'Школа может открывать и закрывать разделы.',
      'Результаты нужны только для учёбы.',
    ],
    JA: [
      '利用規約',
      'このアプリは、学校の生徒がそろばんと暗算を練習するためのものです。アカウントは学校が発行します。',
      'パスワードは大切に守り、アカウントを人に貸さないでください。',
      '学校は一部のコーナーを開いたり閉じたりできます。',
      '練習の成績は学習に役立てるためだけに使います。',
    ],
  },
  privacy: {
    CN: [
      '隐私政策',
      '我们保存：账号、姓名、学校、练习成绩、使用记录和设备编号。',
      '这些数据存放在学校的服务器上，只有你和老师能看到你的成绩。',
      '数据不会出售，也不会用于广告。',
      '想查看或删除数据，请联系学校。',
    ],
    EN: [
      'Privacy policy',
      'We keep: account, name, school, results, when the app is used, and a device number.',
      "The data are kept on the school's server. Only you and your teachers see your results.",
      'They are never sold, nor used for advertising.',
      'To see or delete them, ask the school.',
    ],
    KOR: [
      '개인정보 처리방침',
      '저장하는 정보: 아이디, 이름, 학교, 연습 결과, 이용 기록, 기기 번호.',
      '정보는 학교 서버에 보관되며, 결과는 본인과 선생님만 볼 수 있습니다.',
      '정보를 팔거나 광고에 쓰지 않습니다.',
      '정보를 보거나 지우려면 학교에 문의하세요.',
    ],
    RUS: [
      'Политика конфиденциальности',
      'Мы храним: логин, имя, школу, результаты, время занятий и номер устройства.',
      'Данные хранятся на сервере школы. Результаты видите только вы и ваши учителя.',
      'Данные не продаются и не используются для рекламы.',
      'Чтобы посмотреть или удалить их, обратитесь в школу.',
    ],
    JA: [
      'プライバシーポリシー',
      '保存するもの：アカウント、名前、学校、成績、利用記録、端末の番号。',
      'データは学校のサーバーにあり、成績を見られるのは本人と先生だけです。',
      'データを売ったり、広告に使ったりしません。',
      '確認や削除をしたいときは、学校に連絡してください。',
    ],
  },
  childrenPrivacy: {
    CN: [
      '儿童隐私政策',
      '未满十四岁的孩子，请和爸爸妈妈一起阅读，并由他们同意。',
      '我们只收集练习所需要的信息。',
      '家长可以随时通过学校查看、更正或删除孩子的信息。',
    ],
    EN: [
      "Children's privacy",
      'Children under 14: please read this with your parents, who agree for you.',
      'We only collect what is needed for practice.',
      "Parents can see, correct or delete their child's data through the school at any time.",
    ],
    KOR: [
      '어린이 개인정보',
      '만 14세 미만 어린이는 부모님과 함께 읽고, 부모님이 동의해 주세요.',
      '연습에 필요한 정보만 모읍니다.',
      '부모님은 언제든지 학교를 통해 자녀의 정보를 보고, 고치고, 지울 수 있습니다.',
    ],
    RUS: [
      'Данные детей',
      'Если вам меньше 14 лет, прочитайте это вместе с родителями: согласие дают они.',
      'Мы собираем только то, что нужно для занятий.',
      'Родители могут в любое время посмотреть, исправить или удалить данные ребёнка через школу.',
    ],
    JA: [
      '子どもの個人情報',
      '14歳未満の人は、おうちの人といっしょに読み、同意してもらってください。',
      '集めるのは練習に必要な情報だけです。',
      '保護者は学校を通して、いつでも子どもの情報を確認、訂正、削除できます。',
    ],
  },
};
const notices = {
  CN: '本应用使用的开源软件、字体和图片',
  EN: 'Software, fonts and pictures by others',
  KOR: '이 앱에 쓰인 오픈 소스 소프트웨어, 글꼴, 그림',
  RUS: 'Программы, шрифты и картинки других авторов',
  JA: 'このアプリで使っているソフトウェア・フォント・絵のライセンス',
};
const page = texts[document.documentElement.dataset.page];
const language = new URLSearchParams(location.search).get('lang');
const [title, ...paragraphs] = page[language] ?? page.CN;
document.title = title;
const add = (tag, text) => {
  const line = document.createElement(tag);
  line.textContent = text;
  document.body.append(line);
  return line;
};
add('h1', title);
for (const text of paragraphs) add('p', text);
add('a', notices[language] ?? notices.CN).href = 'notices.html';
