#include "game/net/qex_util.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "base/file.h"
#include "config/tables/test_tables.h"
#include "core/package/qex_platform.h"
#include "core/resources/resources_imp.h"
#include "core/service/upcalls.h"
#include "core/service/vq_platform.h"
#include "core/settings/settings.h"
#include "engine/scene/node.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"

namespace {
struct Tips : IUiUpcalls {
  void ShowTipMsg(const std::string& text, TipSign) override { Seen += text + ";"; }
  std::string Seen;
};
}  // namespace

TEST(QexUtilTest, AReplyWithoutPacketAndWithErrorIsReportedTwice) {
  const TestTables noTexts;  // texts read as their numbers
  Tips tips;
  BaseClsTemplate<IUiUpcalls>::RegistImp(&tips);
  auto packet = MakeRef<net::CSPkg>();
  EXPECT_FALSE(QexUtil::CheckHaveError<net::CSPkgHead>(CSMsgResult::NoError, packet));
  EXPECT_TRUE(QexUtil::CheckHaveError<net::CSPkgHead>(CSMsgResult::InternalError, packet));
  std::string tip = TextConfigMgr::GetText(20010138) + "CSPkgHead;";
  EXPECT_EQ(std::exchange(tips.Seen, {}), tip);
  EXPECT_TRUE(QexUtil::CheckHaveError<net::CSPkgHead>(CSMsgResult::MsgTimeOut, Ref<net::CSPkg>()));
  EXPECT_EQ(tips.Seen, tip + tip);
  BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
}

TEST(QexUtilTest, OnlyTheFileServerIsNoPlaceToPlayFrom) {
  Settings::Read("file_server = 10.1.2.3");
  for (const char* shared : {"N:\\game", "z:/game", "\\\\host\\share\\game", "D:\\share", "/mnt/10.1.2.3/game"}) {
    EXPECT_TRUE(QexUtil::IsSharedFolder(shared)) << shared;
  }
  for (const char* own : {"", "/", "/usr/share/games/client", "/home/a/shared", "D:\\game", "\\\\host\\game"}) {
    EXPECT_FALSE(QexUtil::IsSharedFolder(own)) << own;
  }
  Settings::Read("file_server =");
  EXPECT_FALSE(QexUtil::IsSharedFolder("/home/a"));
  Settings::Read("");
}

TEST(QexUtilTest, WhoPlaysFromTheFileServerReadsItsName) {
  struct Pc : IPlatform {
    bool IsPcOrEditorPlatform() override { return true; }
    bool IsPcPlatform() override { return true; }
  } pc;
  VqPlatform::RegistImp(&pc);
  QexPlatform::Init();
  const std::string here = std::filesystem::current_path().string();
  Settings::Read("file_server = " + here);
  std::string asked;
  const EventLink link = GameEvent::AddListener(
      ICommUI_Event::ShowCommonButtonTipUI,
      Delegate<void(Ref<CommonButtonTipUIParam>)>::Fn(&pc, [&](auto param) { asked = param->Content; }));
  EXPECT_FALSE(QexUtil::CheckValidClient());
  EXPECT_NE(asked.find(here.substr(here.rfind('.') + 1)), std::string::npos) << asked;
  std::filesystem::current_path(ScratchFolder().Path());
  EXPECT_TRUE(QexUtil::CheckValidClient()) << "the folder is gone";
  std::filesystem::current_path(here);
  GameEvent::RemoveListener(link);
  Settings::Read("");
  VqPlatform::RegistImp(nullptr);
  QexPlatform::Init();
}

TEST(QexUtilTest, ProgressRunsThroughItsMarks) {
  struct {
    int32_t Value;
    std::vector<int32_t> Marks;
    float Progress;
  } cases[] = {
      {25, {0, 10, 20, 30}, 0.8333333f}, {50, {0, 10, 100}, 2.5f}, {7, {5}, 0}, {7, {}, 0}, {-5, {0, 10}, 0}};
  for (auto& each : cases)
    EXPECT_FLOAT_EQ(QexUtil::CalculateProgressBarValue(each.Value, each.Marks), each.Progress);
}

TEST(QexUtilTest, LayersAndChildren) {
  Node* top = new Node("top");
  Node* child = new Node("child", top);
  Node* below = new Node("below", child);
  QexUtil::SetLayer(top, 5, 7);
  EXPECT_EQ(top->Layer * 100 + child->Layer * 10 + below->Layer, 577);
  QexUtil::SetLayer(top, 5);
  EXPECT_EQ(below->Layer, 5);
  new Node("second", top);
  struct : EditorNotRunResourcesImp {
    void DestroyObject(Handle<Object> object, float) override {
      Given += static_cast<Node*>(object.Get())->Name + " ";
    }
    std::string Given;
  } pool;
  VqResources::RegistImp(&pool);
  QexUtil::SafeDestroyChildren(top);
  QexUtil::SafeDestroyChildren(nullptr);
  QexUtil::SafeDestroy(below, true);
  EXPECT_EQ(pool.Given, "second child below ");
  EXPECT_FALSE(below->Parent());
  VqResources::RegistImp(nullptr);
  for (Node* node : {below, top}) Destroy(node);
}
