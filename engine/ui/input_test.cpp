/*
 * Drives text fields with SDL events pushed as a real window would get them, and checks what the
 * fields make of them. The fixture opens a window in memory and shows one Box whose fields differ
 * in their settings. A test starts the editing, pushes keys, typed text or composed letters, and
 * lets Read carry them from the window through State to Keys and Input before it draws. Results
 * are taken from the text itself, from the drawn Text node or from the caret's place on the
 * screen. Some tests call Input::Read themselves, to put touches into the same frame.
 */
#include "engine/ui/input.h"

#include "base/text.h"
#include "engine/platform/recording_platform.h"
#include "engine/text/caret.h"
#include "engine/ui/keys.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"
#include "engine/window/desktop_window.h"
#include "engine/window/test_events.h"

// What players type arrives as events of the window.
struct Fields : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    Window = std::make_unique<DesktopWindow>("test", 750, 1334, DesktopWindow::Place::Memory);
    Layouts::AddText("here", R"(window Box
  m_inputName   @c 0,100 200x40 limit=12 next=m_inputWord
    Text        @c 0,0 180x40 +Text size=20 wrap=false align=left
  m_inputWord   @c 0,0 200x40 secret=true
    Text        @c 0,0 180x40 +Text size=20 wrap=false align=left
  m_inputNotice @c 0,-150 200x100 lines=true
    Text        @c 0,0 180x90 +Text size=20 align=left place=top
  m_inputOrders @c 0,-250 200x40 lines=true enterEnds=true
    Text        @c 0,0 180x40 +Text size=20 align=left
  m_inputCode   @c 0,-350 200x40 codes=true limit=6
  m_inputSearch @c 0,-400 200x40 unseen=true
  m_inputCount  @c 0,-450 200x40 numbers=true anew=true
)");
    Show("UI/Box");
  }
  void TearDown() override {
    // Which field is edited is shared by the whole program, so a test that stops in the middle of
    // editing must end it here, while the nodes still exist.
    if (Input* field = Input::Edited()) field->EndEdit();
    Window = nullptr;
    TestStage::TearDown();
  }
  Input& Field(const char* name) { return *Scene::Find("Box")->Find(name)->Get<Input>(); }
  // What is drawn, not what is stored: it also holds the caret and letters that are still being
  // composed. Drawing first brings the Text node up to date.
  std::string Shown(const char* name) {
    Stage::Draw();
    return Scene::Find("Box")->Find(name)->Find("Text")->Get<Text>()->GetText();
  }
  // What the program does in each frame.
  void Read() {
    // The window fills State, and Keys and Input only read it, so it has to come first.
    Window->Read(State);
    Keys::Read(State);
    Input::Read(State, Window->Composed());
    Stage::Draw();
  }
  // Types the keys into the field, and returns its text afterwards, with a "|" for the caret.
  std::string Type(Input& field, std::string_view before, std::initializer_list<SDL_Keycode> keys,
                   const char* typed = "") {
    field.SetText(before);
    field.BeginEdit();
    for (SDL_Keycode key : keys) PushKey(SDL_KEYDOWN, key);
    PushText(typed);
    // The mark is typed like any letter, so it lands where the caret is. It is missing from the
    // result when Enter has ended the editing or the limit leaves no room for it.
    PushText("|");
    Read();
    field.EndEdit();
    return field.GetText();
  }

  std::unique_ptr<DesktopWindow> Window;
  InputState State;
};

// All of it comes in one frame: "alicx" loses its x, "ee" makes it "alicee", and the second
// Backspace leaves "alice". Tab then leads to m_inputWord by the layout's next, and what follows
// Enter goes nowhere. Handling all letters before all keys, or the reverse, would give other
// texts.
TEST_F(Fields, TakeKeysAndLettersOfOneFrameInTheirOrder) {
  Field("m_inputName").BeginEdit();
  Field("m_inputWord").OnEnter.Add(Delegate<void()>::Fn(&Ear, [this] { Ear.Heard += "entered"; }));
  PushText("alicx");
  PushKey(SDL_KEYDOWN, SDLK_BACKSPACE);
  PushText("ee");
  PushKey(SDL_KEYDOWN, SDLK_BACKSPACE);
  PushKey(SDL_KEYDOWN, SDLK_TAB);
  PushText("secret");
  PushKey(SDL_KEYDOWN, SDLK_RETURN);
  PushText("lost");
  Read();
  EXPECT_EQ(Field("m_inputName").GetText(), "alice");
  EXPECT_EQ(Field("m_inputWord").GetText(), "secret");
  EXPECT_EQ(Ear.Heard, "entered");
}

TEST_F(Fields, HaveACaretThatMoves) {
  Input &name = Field("m_inputName"), &notice = Field("m_inputNotice");
  EXPECT_EQ(Type(name, "lice", {SDLK_HOME}, "a"), "a|lice");
  // Each Chinese letter takes three bytes, but the caret passes it in one step: two steps left
  // from the end stand before 园, and Backspace takes the whole 花.
  EXPECT_EQ(Type(name, "花园x", {SDLK_LEFT, SDLK_LEFT, SDLK_BACKSPACE}), "|园x");
  EXPECT_EQ(Type(name, "花园x", {SDLK_HOME, SDLK_RIGHT, SDLK_DELETE}), "花|x");
  // At either end of the text, moving on and removing beyond it do nothing.
  EXPECT_EQ(Type(name, "ab", {SDLK_HOME, SDLK_LEFT, SDLK_BACKSPACE, SDLK_END, SDLK_RIGHT, SDLK_DELETE}), "ab|");
  EXPECT_EQ(Type(name, "123456789012", {SDLK_HOME}, "x"), "123456789012") << "what is there stays";
  // Up keeps the caret's horizontal place: after "tw" in the lower line it comes to stand after
  // "on" in the upper.
  EXPECT_EQ(Type(notice, "one\ntwo", {SDLK_LEFT, SDLK_UP}), "on|e\ntwo");
  EXPECT_EQ(Type(notice, "one\ntwo", {SDLK_HOME}), "one\n|two");
  EXPECT_EQ(Type(notice, "one\ntwo", {SDLK_UP, SDLK_HOME, SDLK_DOWN, SDLK_END}), "one\ntwo|");
  // A line has room for eighteen letters.
  EXPECT_EQ(Type(notice, "aaaaaaaaaaaaaaaaaabbb", {SDLK_UP, SDLK_HOME}), "|aaaaaaaaaaaaaaaaaabbb");
  // Home goes to the beginning of the line as drawn, even where only the width has broken it:
  // eighteen letters fill the first line, so the caret stops before "bbb".
  EXPECT_EQ(Type(notice, "aaaaaaaaaaaaaaaaaabbb", {SDLK_HOME}), "aaaaaaaaaaaaaaaaaa|bbb");
}

TEST_F(Fields, OfManyLinesBeginANewOneWithEnter) {
  EXPECT_EQ(Type(Field("m_inputNotice"), "onetwo", {SDLK_LEFT, SDLK_LEFT, SDLK_LEFT, SDLK_RETURN}), "one\n|two");
  EXPECT_EQ(Type(Field("m_inputName"), "one", {SDLK_RETURN}, "lost"), "one");
  EXPECT_EQ(Type(Field("m_inputOrders"), "gold 1\ngold 2", {SDLK_RETURN}, "lost"), "gold 1\ngold 2");
}

TEST_F(Fields, PutTheCaretWhereTheyAreTapped) {
  Input& name = Field("m_inputName");
  name.SetText("abcdef");
  const auto tapAt = [&](float x) {
    const Vec2 at = LocalToScreen(*name.GetNode(), {x, 15});
    State.NextFrame();
    State.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    // The field sees the touch before the pointer turns it into a click. A tap on the field itself
    // must not count as leaving it, or OnEndEdit would be heard below.
    Input::Read(State);
    Pointer::Read(State);
    Stage::Draw();
    // Counted from the left edge of the text, which is 180 wide and centred, so that edge lies at
    // -90.
    return name.CaretOnScreen().Min.x - LocalToScreen(*name.GetNode(), {-90, 0}).x;
  };
  name.OnEndEdit.Add(Delegate<void(const std::string&)>::Fn(&Ear, [this](const auto&) { Ear.Heard += "ended"; }));
  Stage::Draw();
  EXPECT_FLOAT_EQ(tapAt(-90 + 24), 20);  // letters are 10 wide
  EXPECT_FLOAT_EQ(tapAt(-90 + 26), 30);
  // Beyond the last of six letters the caret stays at their end, 60; left of the text, but still
  // on the field, it goes to 0.
  EXPECT_FLOAT_EQ(tapAt(80), 60);
  EXPECT_FLOAT_EQ(tapAt(-99), 0);
  EXPECT_EQ(Ear.Heard, "") << "he is still there";
}

// The text is longer than its field, so only a part of it is drawn, and that part must follow the
// caret: to the right edge, 180, after typing, and back to 0 with Home.
TEST_F(Fields, KeepTheCaretInSight) {
  Input& field = Field("m_inputWord");
  const auto caret = [&] {
    Stage::Draw();
    return field.CaretOnScreen().Min.x - LocalToScreen(*field.GetNode(), {-90, 0}).x;
  };
  field.BeginEdit();
  PushText("a password of more letters");
  Read();
  EXPECT_FLOAT_EQ(caret(), 180);
  PushKey(SDL_KEYDOWN, SDLK_HOME);
  Read();
  EXPECT_FLOAT_EQ(caret(), 0);
  PushKey(SDL_KEYDOWN, SDLK_RIGHT);
  Read();
  EXPECT_GT(caret(), 0);
}

TEST_F(Fields, ShowWhatIsComposedAtTheCaret) {
  Input& name = Field("m_inputName");
  name.SetText("ab");
  name.BeginEdit();
  Window->SetTyping(name.CaretOnScreen());
  PushKey(SDL_KEYDOWN, SDLK_LEFT);
  PushComposed("hua", 3);
  Read();
  EXPECT_EQ(name.GetText(), "ab");
  std::string caret;
  utf::Append(caret, kCaret);
  // Composed letters are drawn at the caret, between a and b, each followed by the combining
  // underline U+0332, while the text itself is still "ab".
  EXPECT_EQ(Shown("m_inputName"), "ah\u0332u\u0332a\u0332" + caret + "b");
  // Some systems send key events also while letters are being composed: the field ignores these.
  PushKey(SDL_KEYDOWN, SDLK_BACKSPACE);
  PushKey(SDL_KEYDOWN, SDLK_RETURN);
  Read();
  EXPECT_EQ(Input::Edited(), &name);
  EXPECT_FALSE(Keys::WasPressed(Key::Enter));
  PushText("花");
  // The finished letter arrives as typed text, and an empty composition tells that nothing is
  // being composed any more.
  PushComposed("", 0);
  Read();
  EXPECT_EQ(name.GetText(), "a花b");
  EXPECT_EQ(Shown("m_inputName"), "a花" + caret + "b");
}

// Such as on the button that sends it.
TEST_F(Fields, KeepWhatIsComposedAtATapBesideThem) {
  Input& name = Field("m_inputName");
  name.SetText("ab");
  name.BeginEdit();
  Window->SetTyping(name.CaretOnScreen());
  PushComposed("花", 1);
  Read();
  State.Touches.push_back({kMouseFinger, Touch::Phase::Began, {1, 1}});
  // The window is not read again, so its composition is still there when the touch arrives. The
  // field must take it into its text before the editing ends.
  Input::Read(State, Window->Composed());
  EXPECT_FALSE(Input::Edited());
  EXPECT_EQ(name.GetText(), "ab花");
}

TEST_F(Fields, HearKeysAgainWhenTheWindowWasLeftWhileLettersWereComposed) {
  Input& name = Field("m_inputName");
  name.SetText("ab");
  name.BeginEdit();
  Window->SetTyping(name.CaretOnScreen());
  PushComposed("hua", 3);
  Read();
  SDL_Event left{};
  left.type = SDL_WINDOWEVENT;
  left.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  // Losing the focus drops the composition without an event that says so. Backspace, coming after
  // it in the same frame, must reach the field again and remove the b; "hua" never gets into the
  // text.
  SDL_PushEvent(&left);
  PushKey(SDL_KEYDOWN, SDLK_BACKSPACE);
  Read();
  EXPECT_EQ(name.GetText(), "a");
}

TEST_F(Fields, AreCopiedButNoPassword) {
  RecordingPlatform& platform = RecordingPlatform::Install();
  for (const char* name : {"m_inputName", "m_inputWord"}) {
    Field(name).SetText("alice");
    Field(name).BeginEdit();
    PushKey(SDL_KEYDOWN, SDLK_c, KMOD_LCTRL);
    Read();
    // Copying from an empty field must not overwrite the clipboard. The one entry expected at the
    // end therefore proves two things: this, and that the password was not copied.
    Field(name).SetText("");
    PushKey(SDL_KEYDOWN, SDLK_c, KMOD_LCTRL);
    Read();
  }
  EXPECT_EQ(platform.Heard, "copy alice; ") << "an empty field leaves there what he has copied";
}

TEST_F(Fields, TakeWhatIsPastedAsLetters) {
  Input &name = Field("m_inputName"), &notice = Field("m_inputNotice");
  // The tab goes in both fields. The line break goes in the single line, and becomes a plain "\n"
  // in the field with many lines.
  SDL_SetClipboardText("a\tb\r\nc");
  for (Input* field : {&name, &notice}) {
    field->SetText("<>");
    field->BeginEdit();
    PushKey(SDL_KEYDOWN, SDLK_LEFT);
    PushKey(SDL_KEYDOWN, SDLK_v, KMOD_LCTRL);
    Read();
  }
  EXPECT_EQ(name.GetText(), "<abc>");
  EXPECT_EQ(notice.GetText(), "<ab\nc>");
}

TEST_F(Fields, TakeWhatThePlayerMeans) {
  struct Case {
    const char *Name, *Before, *Typed, *After;
  };
  // Blanks at the ends go from single lines, the wide U+3000 and the unbreakable U+00A0 included,
  // but stay in notices and passwords. An emoji that the name already holds stays, while a typed
  // one is dropped. In the code, wide letters become plain ones and signs are left out before the
  // limit of six is counted.
  for (const Case& c : {Case{"m_inputName", "", " \u3000Moss Oak\u00A0 ", "Moss Oak"},
                        {"m_inputName", "", " \u3000", ""},
                        {"m_inputName", "\U0001F339", "Ro\U0001F33Ase", "\U0001F339Rose"},
                        {"m_inputSearch", "", " Ro\U0001F33Ase ", "Ro\U0001F33Ase"},
                        {"m_inputNotice", "", "\u3000\u3000Dear all ", "\u3000\u3000Dear all "},
                        {"m_inputWord", "", " secret\U0001F339", " secret\U0001F339"},
                        {"m_inputCode", "", "礼包：ＡＢ-12-cd", "AB12cd"}}) {
    Input& field = Field(c.Name);
    field.SetText(c.Before);
    field.BeginEdit();
    PushText(c.Typed);
    Read();
    // Blanks at the ends are only removed here, so the text must be compared after the editing has
    // ended.
    field.EndEdit();
    EXPECT_EQ(field.GetText(), c.After);
  }
}

TEST_F(Fields, ReplaceACountByTheFirstKey) {
  Input& count = Field("m_inputCount");
  const auto typed = [&](std::initializer_list<SDL_Keycode> keys, const char* digits) {
    count.SetText("12");
    Pointer::Tap(*count.GetNode());
    count.SetText("13");  // the server tells it meanwhile
    for (SDL_Keycode key : keys) PushKey(SDL_KEYDOWN, key);
    PushText(digits);
    Read();
    return count.GetText();
  };
  // The wide ２ is taken as a plain 2 and replaces the whole 13; the 5 is then added behind it.
  EXPECT_EQ(typed({}, "２5"), "25");
  EXPECT_EQ(typed({}, "4"), "4") << "he has tapped it again";
  EXPECT_EQ(typed({}, "x"), "13");
  EXPECT_EQ(typed({SDLK_BACKSPACE}, ""), "");
  // An arrow key gives up the selection instead of replacing it: the caret goes between 1 and 3,
  // and the 0 is written there.
  EXPECT_EQ(typed({SDLK_LEFT}, "0"), "103");
}

// After a long frame both are there at once.
TEST_F(Fields, KeepWhatIsTypedJustBeforeATapBesideThem) {
  Input& name = Field("m_inputName");
  name.BeginEdit();
  PushText("Rose");
  Window->Read(State);
  State.Touches.push_back({kMouseFinger, Touch::Phase::Began, {1, 1}});
  // State now holds both the letters and the touch. The letters must be written first, since the
  // touch ends the editing.
  Input::Read(State, Window->Composed());
  EXPECT_FALSE(Input::Edited());
  EXPECT_EQ(name.GetText(), "Rose");
}

TEST_F(Fields, SeeAHeldKeyAgainAndAgainOthersOnce) {
  Input& name = Field("m_inputName");
  name.SetText("abcd");
  name.BeginEdit();
  int32_t presses = 0;
  for (int32_t frame = 0; frame < 3; ++frame) {
    // The last argument marks the event as a repeat from the second frame on. The field removes a
    // letter each time, from "abcd" to "a", but Keys counts one press, so that a held key does not
    // set off a shortcut again.
    PushKey(SDL_KEYDOWN, SDLK_BACKSPACE, 0, frame > 0);
    Read();
    presses += Keys::WasPressed(Key::Backspace);
  }
  EXPECT_EQ(name.GetText(), "a");
  EXPECT_EQ(presses, 1);
}
