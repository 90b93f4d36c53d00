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
      '我们保存：账号、加密的密码、姓名、手机号、生日、性别、头像、学校、个人设置、练习和比赛的答案与成绩、使用记录、设备信息，以及写给学校的留言。',
      '这些数据存放在学校的服务器上。在应用里，你写的答案只有你自己能看到。',
      '同校的同学和老师能在排行榜和比赛里看到你的名字、头像、得分、名次、答对和答错了几题，还有玩了几局、打卡几次。比赛结束后，大家还能看到你的用时。比赛时，老师还能看到你做到了哪一题。',
      '数据不会出售，也不会用于广告。',
      '想查看或删除数据，请联系学校。',
    ],
    EN: [
      'Privacy policy',
      'We keep: account, encrypted password, name, telephone number, birthday, sex, avatar, school, settings, answers and results in practice and contests, when the app is used, details of the device, and messages to the school.',
      "The data are kept on the school's server. In the app, only you see what you have answered.",
      'Pupils and teachers at your school see your name, avatar, points, place, and numbers of right and wrong answers in rankings and contests, and how many rounds you have played and how many stamps you have. After a contest, everybody also sees your time. During contests, teachers also see which question you are on.',
      'The data are never sold, nor used for advertising.',
      'To see or delete them, ask the school.',
    ],
    KOR: [
      '개인정보 처리방침',
      '저장하는 정보: 아이디, 암호화된 비밀번호, 이름, 전화번호, 생일, 성별, 프로필 그림, 학교, 개인 설정, 연습과 대회의 답과 결과, 이용 기록, 기기 정보, 학교에 보낸 글.',
      '정보는 학교 서버에 보관됩니다. 앱에서 내가 쓴 답은 본인만 볼 수 있습니다.',
      '같은 학교 친구와 선생님은 순위표와 대회에서 이름, 프로필 그림, 점수, 순위, 맞힌 문제와 틀린 문제 수, 그리고 게임을 몇 번 했고 도장을 몇 개 받았는지를 볼 수 있습니다. 대회가 끝나면 걸린 시간도 모두가 볼 수 있습니다. 대회 중에는 학생이 지금 몇 번 문제를 푸는지도 선생님이 볼 수 있습니다.',
      '정보를 팔거나 광고에 쓰지 않습니다.',
      '정보를 보거나 지우려면 학교에 문의하세요.',
    ],
    RUS: [
      'Политика конфиденциальности',
      'Мы храним: логин, зашифрованный пароль, имя, телефон, день рождения, пол, аватар, школу, настройки, ответы и результаты занятий и турниров, время занятий, сведения об устройстве и сообщения школе.',
      'Данные хранятся на сервере школы. В приложении только вы видите, что вы ответили.',
      'Ученики и учителя вашей школы видят в рейтингах и турнирах ваше имя, аватар, очки, место и число верных и неверных ответов, а также сколько раз вы играли и сколько у вас штампов. После турнира все видят и ваше время. Во время турниров учителя видят и то, какой пример вы решаете.',
      'Данные не продаются и не используются для рекламы.',
      'Чтобы посмотреть или удалить их, обратитесь в школу.',
    ],
    JA: [
      'プライバシーポリシー',
      '保存するもの：アカウント、暗号化したパスワード、名前、電話番号、誕生日、性別、プロフィールの絵、学校、設定、練習と試合の答えと成績、利用記録、端末の情報、学校へのメッセージ。',
      'データは学校のサーバーにあります。アプリの中で、書いた答えを見られるのは本人だけです。',
      '同じ学校の友だちと先生は、ランキングと試合で、名前、絵、点数、順位、正解と不正解の数、遊んだ回数、スタンプの回数を見ることができます。試合が終わると、タイムも全員に見えます。試合中は、今どの問題を解いているかも、先生から見えます。',
      'データを売ったり、広告に使ったりしません。',
      '確認や削除をしたいときは、学校に連絡してください。',
    ],
  },
  childrenPrivacy: {
    CN: [
      '儿童隐私政策',
      '未满十四岁的孩子，请和爸爸妈妈一起阅读，并由他们同意。',
      '保存哪些信息、谁能看到，都写在隐私政策里。手机号可以用来登录；生日和性别来自学校，练习用不到。',
      '家长可以随时通过学校查看、更正或删除孩子的信息。',
    ],
    EN: [
      "Children's privacy",
      'Children under 14: please read this with your parents, who agree for you.',
      'The privacy policy says what is kept and who can see it. The telephone number can be used to log in. Birthday and sex come from the school, and practice does not need them.',
      "Parents can see, correct or delete their child's data through the school at any time.",
    ],
    KOR: [
      '어린이 개인정보',
      '만 14세 미만 어린이는 부모님과 함께 읽고, 부모님이 동의해 주세요.',
      '무엇을 저장하고 누가 볼 수 있는지는 개인정보 처리방침에 있습니다. 전화번호로 로그인할 수 있습니다. 생일과 성별은 학교에서 받은 것이며, 연습에는 쓰이지 않습니다.',
      '부모님은 언제든지 학교를 통해 자녀의 정보를 보고, 고치고, 지울 수 있습니다.',
    ],
    RUS: [
      'Данные детей',
      'Если вам меньше 14 лет, прочитайте это вместе с родителями: согласие дают они.',
      'Что мы храним и кто это видит, написано в политике конфиденциальности. По номеру телефона можно войти. День рождения и пол передаёт школа, для занятий они не нужны.',
      'Родители могут в любое время посмотреть, исправить или удалить данные ребёнка через школу.',
    ],
    JA: [
      '子どもの個人情報',
      '14歳未満の人は、おうちの人といっしょに読み、同意してもらってください。',
      '何を保存し、だれが見られるかは、プライバシーポリシーに書いてあります。電話番号はログインに使えます。誕生日と性別は学校から受け取るもので、練習には使いません。',
      '保護者は学校を通して、いつでも子どもの情報を確認、訂正、削除できます。',
    ],
  },
};
/**
 * Label of the link at the end of the page. It falls back to Chinese separately from the text
 * above it, so a new language needs an entry here as well as in each of the three documents;
 * otherwise a page would mix two languages.
 */
const notices = {
  CN: '本应用使用的开源软件、字体和图片',
  EN: 'Software, fonts and pictures by others',
  KOR: '이 앱에 쓰인 오픈 소스 소프트웨어, 글꼴, 그림',
  RUS: 'Программы, шрифты и картинки других авторов',
  JA: 'このアプリで使っているソフトウェア・フォント・絵のライセンス',
};
/**
 * The data-page attribute of the html element chooses the document, so one script can serve
 * several pages. It must be exactly terms, privacy or childrenPrivacy: with another value there is
 * no page to read from, and the script stops with an error before it adds anything.
 */
const page = texts[document.documentElement.dataset.page];
/**
 * The codes are those of the tables above, in capitals: ?lang=KOR gives Korean, while ?lang=kor
 * finds nothing. Without the parameter this is null, which finds nothing either, and the page
 * appears in Chinese.
 */
const language = new URLSearchParams(location.search).get('lang');
/**
 * The first string of a text is its title and the rest are paragraphs, however many there are: the
 * English terms give the title 'Terms of use' and four paragraphs. A language without a text, such
 * as DE, gets the whole Chinese one, so title and paragraphs stay in one language.
 */
const [title, ...paragraphs] = page[language] ?? page.CN;
document.title = title;
/**
 * Appends an element to the end of the body, so the order of the calls is the order on the page.
 * The body must exist by then, so the script can't run from the head before the body is parsed.
 * The text is set as plain text, and characters such as an ampersand or angle brackets appear as
 * written. The element is returned so that the caller can set more on it, as the link below does.
 */
const add = (tag, text) => {
  const line = document.createElement(tag);
  line.textContent = text;
  document.body.append(line);
  return line;
};
// The title shows twice: in the tab of the browser and as the heading. Anything the body already
// holds stays above it.
add('h1', title);
for (const text of paragraphs) add('p', text);
// The address is relative, so notices.html is looked for beside the current page unless the page
// sets another base.
add('a', notices[language] ?? notices.CN).href = 'notices.html';
