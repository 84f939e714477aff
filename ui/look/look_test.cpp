/*
 * Tests the helpers for looks on a test stage: sprites, large pictures from the web, gradients,
 * outlines, layout components and rows that appear in turn. The tests put components on nodes,
 * call the helpers and read the components back, with Frame::Run moving time on where something is
 * animated or arrives late. Config rows come from TestTables, and answers from the web from a
 * scripted one, so that each test decides what is known and when.
 */
#include "config/rows/effect.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "engine/content/content.h"
#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"
#include "engine/web/scripted_web.h"
#include "game/text/skrip_text_config_mgr.h"
#include "ui/look/animation_helper.h"
#include "ui/look/screen_parts.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/look/web_gl_image_prepare.h"

namespace {
using Look = TestStage;

TEST_F(Look, PicturesThatWaitBecomeVisible) {
  Image& image = Root->Add<Image>();
  // Clear, as an image is while it waits for its picture. The empty name has to leave it so, and
  // the first real picture has to reset the tint.
  image.Tint = {0, 0, 0, 0};
  UISpriteHelper::SetSprite(&image, "");
  EXPECT_EQ(image.Tint.a, 0);
  UISpriteHelper::SetSprite(&image, "gold");
  EXPECT_EQ(image.Tint, Color());
  // Once a picture is shown the tint belongs to the caller, and the next picture must not reset
  // it.
  image.Tint = Color::Hex(0x112233);
  UISpriteHelper::SetSprite(&image, "diamond");
  EXPECT_EQ(image.Tint, Color::Hex(0x112233));
  // No picture has this name, so the call reports false and the image keeps what it shows.
  EXPECT_FALSE(UISpriteHelper::SetReleaseLogo(&image, "../../secret"));
  EXPECT_EQ(image.Shows.Name(), "diamond");
}

TEST_F(Look, PlayersKeepThePictureWhenTheNextIsMissing) {
  Image& image = Root->Add<Image>();
  image.SetSprite("gold");
  // The order matters: the pass with true replaces gold, so the pass that expects gold has to come
  // first.
  for (bool isForDevelopers : {false, true}) {
    Pictures::NamesMissing = isForDevelopers;
    UISpriteHelper::SetSprite(&image, "not drawn yet");
    EXPECT_EQ(image.Shows.Name(), isForDevelopers ? "not drawn yet" : "gold");
  }
}

// Makes the game believe that it runs inside another app for as long as this object lives. The
// destructor takes the registration back, so that it doesn't reach into other tests.
struct HostApp : IMiniGameLib {
  HostApp() { MiniGameLib::RegistImp(this); }
  ~HostApp() override { MiniGameLib::RegistImp(nullptr); }
  bool IsMiniGame() override { return true; }
};

TEST_F(Look, InsideAnotherAppLargePicturesComeFromTheWeb) {
  HostApp host;
  ScriptedWeb& web = ScriptedWeb::Install("https://files.example/* -> 200 no picture");
  Image& image = Root->Add<Image>();
  // No address is known for the name yet, so there is nothing to ask for.
  EXPECT_FALSE(UISpriteHelper::SetReleaseLogo(&image, "logo"));
  UISpriteHelper::AddTextureUrl("logo", "https://files.example/logo");
  // A second address for the same name is refused, and the first one stays.
  UISpriteHelper::AddTextureUrl("logo", "https://files.example/other");
  EXPECT_TRUE(UISpriteHelper::GetTextureUrl("logo", "https://files.example/logo"));
  // Starts a load and returns its request unfinished, with a good status and the bytes of a real
  // picture filled in. The caller decides when the answer arrives.
  auto load = [&] {
    EXPECT_TRUE(UISpriteHelper::SetReleaseLogo(&image, "logo", false, true));
    EXPECT_FALSE(image.Enabled()) << "nothing shows while it comes";
    Ref<WebRequest> asked = web.Asked.back();
    asked->Status = 200;
    asked->Bytes = *Content::Read("art/gold.png");
    return asked;
  };
  Ref<WebRequest> first = load();
  // Cancelled before the answer: the image stays empty, but the picture is remembered. That is why
  // the next call shows it at once, without another request being finished.
  UISpriteHelper::CancelSetTexture(&image);
  first->Finish("");
  Frame::Run(0);
  EXPECT_FALSE(image.Shows);
  EXPECT_TRUE(UISpriteHelper::SetReleaseLogo(&image, "logo", false, true));
  EXPECT_TRUE(image.Shows && image.Enabled()) << "it is known by now";

  // InitUrl passes over empty addresses, so "loading" becomes known here while "login" doesn't.
  BaseConfigInfo::DownLoadingUrl = "https://files.example/loading";
  WebGLImagePrepare::InitUrl();
  EXPECT_TRUE(UISpriteHelper::GetTextureUrl("loading", BaseConfigInfo::DownLoadingUrl));
  EXPECT_FALSE(UISpriteHelper::GetTextureUrl("login")) << "the package has none";
}

TEST_F(Look, GradientsLeaveNothingBehind) {
  Text& text = Root->Add<Text>();
  // An unusual tint, so that a reset to white would be noticed at the end.
  text.Tint = {1, 2, 3, 255};
  VqUIUitl::SetGradientColor(Root, {255, 191, 90, 255}, {255, 248, 136, 255});
  EXPECT_EQ(text.Gradient->BottomLeft, (Color{255, 248, 136, 255})) << "lighter than the top";
  VqUIUitl::DisableGradientColor(Root);
  EXPECT_FALSE(text.Gradient);
  EXPECT_EQ(text.Tint, (Color{1, 2, 3, 255}));
  // A null node has to be accepted.
  VqUIUitl::SetGradientColor(nullptr, {}, {});
  const Color red{255, 0, 0, 255}, white, grey{102, 102, 102, 255};
  VqUIUitl::SetGradientColor(Root, white, grey, red, white, false, 0.5f);
  EXPECT_EQ(text.Gradient->TopLeft, red);
  // Half way from 255 to 102 is 178.5, rounded to 179, and red lets only the first channel
  // through.
  EXPECT_EQ(text.Gradient->BottomLeft, (Color{179, 0, 0, 255})) << "it begins half way up";
}

TEST_F(Look, OutlinesThatWereSwitchedOffComeBack) {
  Text& text = Root->Add<Text>();
  const Color red{255, 0, 0, 255};
  VqUIUitl::SetQexOutlineColor(Root, red);
  EXPECT_EQ(text.OutlineWidth, 0) << "it has none";
  text.OutlineWidth = 5;
  VqUIUitl::DisableOutlineColor(Root);
  // Twice on purpose: a width that is switched off is kept as a negative number, and a second call
  // must not turn it back.
  VqUIUitl::DisableOutlineColor(Root);
  EXPECT_LT(text.OutlineWidth, 0);
  VqUIUitl::SetQexOutlineColor(Root, red);
  EXPECT_EQ(text.OutlineWidth, 5);
  EXPECT_EQ(text.OutlineColor, red);
}

TEST_F(Look, BackgroundsCoverScreensOfEveryShape) {
  UIBackgroundImageStretch& background = (new Node("Background", Root))->Add<UIBackgroundImageStretch>();
  // The larger of the two ratios to the shape 0.5625 counts. 1080 by 2340 is 0.4615, or 0.8205 of
  // it, and turned over that is 1.21875; 1536 by 2048 is 0.75, or 1.3333 times the shape.
  for (auto [size, scale] :
       {std::pair{Vec2{1080, 1920}, 1.0f}, {{1080, 2340}, 1.21875f}, {{1536, 2048}, 1.3333f}}) {
    Screen::SetSize(size);
    background.LateUpdate();
    EXPECT_NEAR(background.GetNode()->Scale.x, scale, 0.001f) << size.y;
  }
}

TEST_F(Look, LayoutsFillTextsAndKeepPicturesByName) {
  TestTables tables;
  tables.Add<ResDef::SkripTextConfig>("ID\tContent\n7\tloading\n");
  // The row has to be in the table before this, and both before the layout is shown, as the binder
  // reads its text when it awakes.
  SkripTextConfigMgr::Instance().LoadConfig();
  RegisterScreenParts();
  // Text 8 has no row, and Own keeps the id 0, which stands for none. The empty name between the
  // commas must not keep diamond from being found.
  Layouts::AddText("here", R"(window Box
  Known   +Text +UITextIDBinder textId=7
  Missing +Text +UITextIDBinder textId=8
  Own     +Text +UITextIDBinder
  Icons   +SpriteSaveInfo sprites=gold,,diamond
)");
  Node& box = Show("UI/Box");
  EXPECT_EQ(box.Find("Known")->Get<Text>()->GetText(), "loading");
  EXPECT_EQ(box.Find("Missing")->Get<Text>()->GetText(), "id:8");
  EXPECT_EQ(box.Find("Own")->Get<UITextIDBinder>()->UpdateBindLabel(), UITextIDBinder::NoId);
  EXPECT_EQ(box.Find("Icons")->Get<SpriteSaveInfo>()->GetSprite("diamond"), &Pictures::Find("diamond"));
  EXPECT_EQ(box.Find("Icons")->Get<SpriteSaveInfo>()->GetSprite("heart"), nullptr);
}

TEST_F(Look, RowsAppearOneAfterAnother) {
  using Window = ResDef::AnimationHelperType;
  TestTables tables;
  // Row i starts after 0.1 + 0.2 * i seconds and takes 0.1: the three run from 0.1, 0.3 and 0.5
  // on.
  tables.Add<ResDef::AnimationHelperConfig>(
      "ID\tFirstDelayTime\tIntervalTime\tDuration\tInitScale\tTargetScale\n8\t0.1\t0.2\t0.1\t0.5\t1\n");
  AnimationHelper rows;
  CanvasGroup* groups[3];
  for (int32_t i = 0; i < 3; ++i) {
    groups[i] = &(new Node("Row", Root))->Add<CanvasGroup>();
    rows.FadeAndScaleAnimation(Window::MissionDailyPage, groups[i]->GetNode(), i);
    rows.FadeAndScaleAnimation(Window::ChapterSelectUI, groups[i]->GetNode(), i);  // no table has it
  }
  auto seen = [&] {
    std::string text;
    for (CanvasGroup* group : groups) text += Format("{0} {1}; ", group->Alpha, group->GetNode()->Scale.x);
    return text;
  };
  EXPECT_EQ(seen(), "0 0.5; 0 0.5; 0 0.5; ");
  // At 0.25 the first row is done, since 0.2, and the second still waits for 0.3.
  Frame::Run(0.25f);
  EXPECT_EQ(seen(), "1 1; 0 0.5; 0 0.5; ");
  rows.FadeAndScaleAnimation(Window::MissionDailyPage, groups[0]->GetNode(), 0);  // once more from the start
  // Now at 0.42: the second row ended at 0.4, and the third would begin at 0.5. Cancelled here, it
  // stays clear however much time follows.
  Frame::Run(0.17f);
  rows.DestoryAnimation();
  Frame::Run(1);
  EXPECT_EQ(groups[1]->Alpha, 1);
  EXPECT_EQ(groups[2]->Alpha, 0);

  // Ten rows, of which the last five are seen: the sixth appears first, and the fifth doesn't move.
  groups[0]->Alpha = groups[1]->Alpha = 0.5f;
  rows.FadeAndZhanLingScaleAnimation(Window::MissionDailyPage, groups[0]->GetNode(), 4, 8, 10, 5);
  rows.FadeAndZhanLingScaleAnimation(Window::MissionDailyPage, groups[1]->GetNode(), 5, 8, 10, 5);
  // Row 5 has the first turn and is done after 0.2 seconds.
  Frame::Run(0.25f);
  EXPECT_EQ(groups[0]->Alpha, 0.5f);
  EXPECT_EQ(groups[1]->Alpha, 1);
}
}  // namespace
