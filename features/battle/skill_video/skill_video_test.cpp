#include "features/battle/skill_video/skill_video_windows.h"

#include <filesystem>

#include "base/file.h"
#include "config/rows/build.h"
#include "config/rows/plant.h"
#include "config/rows/skill_caster.h"
#include "config/tables/test_tables.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "engine/platform/recording_platform.h"
#include "engine/video/video_player.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "ui/plant_item/skill_item.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {
struct SkillVideo : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    s_tables.Add<ResDef::BuildConfig>(
        "BuildID\tName\tDesc\tDescVal\n1\tFire\tBurns {0}\t5\n2\tHelp\tHeals\t0\n3\tRain\tWets\t0\n");
    s_tables.Add<ResDef::PlantConfig>("PlantID\n4\n");
    s_tables.Add<ResDef::PlantUnlockConfig>(
        "PlantID\tLevel\tUnlockBuildID\tUnlockPassiveBuildID\n4\t1\t1\t0\n4\t2\t0\t2\n4\t3\t99\t0\n");
    s_tables.Add<ResDef::SkillVideoConfig>("SkillID\tVideoPath\n1\tvolley\n");
    Layouts::AddFolder("features/battle/skill_video");
    if (!FindWindowClass("SkillVideoPlayUI")) InGame_skill_video();
    RecordingPlatform::Install().Folder = Device.Path();
    BaseConfigInfo::AbVersion = "7";
  }
  UIWindow& Show(const std::string& path, const List<int32_t>& skills) {
    Handle<UIWindow> window = OpenWindow("SkillVideoPlayUI");
    dynamic_cast<ShowsSkillVideo&>(*window).ShowSkillVideo(path, skills);
    Run(0.5f);
    return *window;
  }
  static bool IsPlaying(UIWindow& window) {
    return window.m_go->FindBelow("m_goVideo")->Get<VideoPlayer>()->IsPlaying();
  }
  static bool IsSeen(UIWindow& window, const char* node) { return window.m_go->FindBelow(node)->Active(); }
  static size_t Icons(UIWindow& window) {
    size_t shown = 0;
    for (Node* icon : window.m_go->FindBelow("m_gridSkills")->Children()) shown += icon->Active();
    return shown;
  }
  ScratchFolder Device;
};

TEST_F(SkillVideo, IsKeptOnTheDevice) {
  const std::string older = Device.Path() + "/tomatoes_6.mp4";
  ASSERT_TRUE(ReplaceFile(older, "of the version before"));
  EXPECT_TRUE(IsPlaying(Show("volley", {1})));
  const std::string kept = Device.Path() + "/volley_7.mp4";
  EXPECT_GT(OpenedFile(kept).Size(), 1000);
  EXPECT_FALSE(std::filesystem::exists(older));
  // A file that was written only in part is fetched anew.
  ASSERT_TRUE(ReplaceFile(kept, "half"));
  EXPECT_TRUE(IsPlaying(Show("volley", {1})));
  EXPECT_GT(OpenedFile(kept).Size(), 1000);

  UIWindow& none = Show("nowhere", {1});
  EXPECT_FALSE(IsPlaying(none));
  EXPECT_TRUE(IsSeen(none, "m_textNoVideo"));
}

// The video may arrive in any frame.
TEST_F(SkillVideo, MayArriveWhenItsWindowIsClosed) {
  for (float frames : {0, 1, 2, 3}) {
    Handle<UIWindow> window = OpenWindow("SkillVideoPlayUI");
    dynamic_cast<ShowsSkillVideo&>(*window).ShowSkillVideo("nowhere", {1});
    Run(frames * 0.05f);
    window->Close();
    Run(0.2f);
  }
}

TEST_F(SkillVideo, StandsBesideTheWordsOfItsSkills) {
  struct {
    List<int32_t> Skills;
    bool IsOne;
    size_t Icons;
  } cases[] = {{{}, false, 0}, {{1}, true, 0}, {{1, 2}, false, 2}, {{1, 99, 3}, false, 2}};
  for (auto& each : cases) {
    UIWindow& window = Show("volley", each.Skills);
    EXPECT_EQ(IsSeen(window, "m_goOneSkill"), each.IsOne) << each.Skills.size();
    EXPECT_EQ(Icons(window), each.Icons) << each.Skills.size();
  }
  UIWindow& window = Show("volley", {1, 2});
  Pointer::Tap(*window.m_go->FindBelow("m_gridSkills")->Children()[1]);
  EXPECT_EQ(window.m_go->FindBelow("m_itemDesc")->FindBelow("m_textDesc")->Get<Text>()->GetText(), "Burns 5");
}

TEST_F(SkillVideo, PlantsShowTheSkillsThatTheyHaveRowsFor) {
  SetCurPlayer(MakeRef<PlayerData>());
  Handle<UIWindow> window = OpenWindow("SkillVideoPlayUI");
  auto& video = dynamic_cast<ShowsSkillVideo&>(*window);
  video.ShowSkillVideo(CurPlayer()->PlantDataMgr->GetPlantData(4));
  Run(0.5f);
  EXPECT_EQ(Icons(*window), 2u);
  EXPECT_TRUE(IsPlaying(*window));
  video.ShowSkillVideo(Ref<PlantData>());
  EXPECT_FALSE(IsPlaying(*window));
  SetCurPlayer(nullptr);
}

struct WebHost : IMiniGameLib, IPlatform {
  WebHost() {
    MiniGameLib::RegistImp(this);
    VqPlatform::RegistImp(this);
  }
  ~WebHost() override {
    MiniGameLib::RegistImp(nullptr);
    VqPlatform::RegistImp(nullptr);
  }
  bool IsMiniGame() override { return true; }
  bool IsWebGLPlatform() override { return true; }
  void CreateVideo(Text name, Text source, HostArea area, bool) override {
    Playing.push_back(name + " " + source);
    Area = area;
  }
  void DestroyVideo(Text name) override {
    std::erase_if(Playing, [&](Text each) { return each.starts_with(name); });
  }
  std::vector<std::string> Playing;
  HostArea Area;
};

TEST_F(SkillVideo, AnAppAroundTheGamePlaysItItself) {
  WebHost host;
  BaseConfigInfo::VideoUrl = "https://files.example/";
  UIWindow& window = Show("volley", {1});
  EXPECT_FALSE(IsPlaying(window));
  EXPECT_EQ(host.Playing, std::vector<std::string>{"volley https://files.example/volley.mp4"});
  EXPECT_NEAR(host.Area.Left + host.Area.Right, 1, 0.01f) << "in the middle of the screen";
  EXPECT_NEAR((host.Area.Right - host.Area.Left) * window.m_go->Size().x, 608, 0.1f);
  EXPECT_LT(host.Area.Top, host.Area.Bottom);
  Show("tomatoes", {1});
  EXPECT_EQ(host.Playing.size(), 1u) << "one at a time";
  window.Close();
  Run(0.5f);
  EXPECT_TRUE(host.Playing.empty());
  BaseConfigInfo::VideoUrl.clear();
}

TEST_F(SkillVideo, IconsAreExplained) {
  Handle<UIWindow> window = OpenWindow("FashionSkillDetailUI");
  auto text = [&] { return window->m_go->FindBelow("m_textDec")->Get<Text>()->GetText(); };
  ResDef::BuildConfig build;
  build.Name = "Fire";
  build.Desc = "Burns {0}";
  SkillDetailAsk ask{&build, 5, true, false, 4, ""};
  auto& detail = dynamic_cast<ShowsSkill&>(*window);
  detail.ShowSkill(ask);
  EXPECT_EQ(text(), "Burns 5");
  EXPECT_FALSE(IsSeen(*window, "m_goExcSkill"));
  ask.IsPassive = true;
  detail.ShowSkill(ask);
  EXPECT_NE(text().find("21001090"), std::string::npos) << text();
  ask.Description = "What the weapon makes of it";
  detail.ShowSkill(ask);
  EXPECT_EQ(text(), ask.Description);
}
}  // namespace
