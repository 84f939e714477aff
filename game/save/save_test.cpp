#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "base/console.h"
#include "base/file.h"
#include "core/json/vq_json.h"
#include "engine/prefs/prefs.h"
#include "game/player/current_player.h"
#include "game/save/file_key_store.h"
#include "game/save/log_switch.h"

namespace {
struct SaveTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    VqJson::RegistImp(new JsonImp);
    VqKeyStore::RegistImp(&Keys);
  }
  void TearDown() override { SetCurPlayer(nullptr); }

  // The record as the next run of the game would find it.
  template <class T>
  T Reloaded() {
    T record;
    record.Init(ClientSaveData::GetDataKey<T>());
    return record;
  }
  template <class T>
  T From(const std::string& stored) {
    Prefs::SetText(ClientSaveData::GetDataKey<T>(), stored);
    return Reloaded<T>();
  }
  template <class T>
  std::string Stored() {
    return Prefs::GetText(ClientSaveData::GetDataKey<T>());
  }
  template <class T>
  T& Get() {
    return ClientSaveData::Instance().GetSaveData<T>();
  }

  struct OneKey : IKeyStore {
    std::string ApplicationKey() override { return Key; }
    std::string Key = std::string(32, 'k');
  } Keys;
};

TEST_F(SaveTest, SettingsStartWithTheirDefaultsAndComeBack) {
  auto& settings = Get<SystemSaveData>();
  settings.Save();
  EXPECT_EQ(Stored<SystemSaveData>(),
            R"({"settingParams":"1,1,1,50,50,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0"})");
  ClientSaveDataHelper::SetSettingValAndSave(settings, SystemSaveData::musicVal, 80);
  auto reloaded = Reloaded<SystemSaveData>();
  EXPECT_EQ(ClientSaveDataHelper::GetSettingVal(reloaded, SystemSaveData::musicVal), 80);
}

TEST_F(SaveTest, RecordsOfOtherVersionsAreReadAsFarAsTheyGo) {
  auto fewer = From<SystemSaveData>(R"({"settingParams":"7,8"})");
  EXPECT_EQ(fewer.settingParams.Count(), SystemSaveData::Max);
  EXPECT_EQ(fewer.settingParams[1], 8);
  EXPECT_EQ(fewer.settingParams[3], 0);  // not its usual 50
  EXPECT_EQ(From<ActorSaveData>(R"({"DivisionID":3})").LastGameSpeed, 0);
  EXPECT_EQ(From<ActorSaveData>(R"({"LastGameSpeed":"fast"})").LastGameSpeed, 1);
  EXPECT_EQ(From<LoginSaveData>(R"({"last_login_svr":4294967295})").m_lastLoginSvrId, -1);
}

TEST_F(SaveTest, DamagedTextGivesDefaultsAndTheNextSaveWorks) {
  for (const char* damaged : {"", "{", "17", R"({"uin":5,"last_lo)", "\x01\x02"}) {
    auto record = From<LoginSaveData>(damaged);
    EXPECT_EQ(record.m_lastLoginSvrId, -1) << damaged;
    record.m_lastLoginSvrId = 12;
    record.Save();
    EXPECT_EQ(Reloaded<LoginSaveData>().m_lastLoginSvrId, 12) << damaged;
  }
}

TEST_F(SaveTest, ListsPairsAndEntriesComeBack) {
  auto& gems = Get<GemSelectSaveData>();
  gems.m_typePlayerSelect = {1, 2};
  gems.m_levelPlayerSelect = {3};
  gems.Save();
  EXPECT_EQ(Stored<GemSelectSaveData>(), R"({"TypeSelectList":"1,2","LevelSelectList":"3"})");
  EXPECT_EQ(Reloaded<GemSelectSaveData>().m_typePlayerSelect, (List<int32_t>{1, 2}));

  auto& subscriptions = Get<MiniGameSaveData>();
  subscriptions.SaveLastSubscribeTime(3, 500);
  subscriptions.SaveLastSubscribeTime(-4, 600);
  subscriptions.Save();
  EXPECT_EQ(Reloaded<MiniGameSaveData>().GetLastSubscribeTime(-4), 600);

  auto& draws = Get<DrawCardSaveData>();
  draws.DrawCard_Decompose = 1;
  draws.DrawCard_SelectablePoolDic[7] = -5;
  draws.Save();
  EXPECT_NE(Stored<DrawCardSaveData>().find("\"7\":4294967291"), std::string::npos);
  auto reloaded = Reloaded<DrawCardSaveData>();
  EXPECT_EQ(reloaded.DrawCard_SelectablePoolDic.Count(), 1);
  EXPECT_EQ(reloaded.DrawCard_SelectablePoolDic.Get(7), -5);
}

TEST_F(SaveTest, AnEmptiedMapKeepsItsOldText) {
  auto& discounts = Get<SaveDiscountsSaveData>();
  discounts.SaveDiscountsDic[1] = 2;
  discounts.Save();
  discounts.SaveDiscountsDic.Clear();
  discounts.Save();
  EXPECT_EQ(Reloaded<SaveDiscountsSaveData>().SaveDiscountsDic.Get(1), 2);
}

TEST_F(SaveTest, EachPlayerHasRecordsOfTheirOwn) {
  auto& nobody = Get<ActorSaveData>();
  SetCurPlayer(MakeRef<PlayerData>());
  CurPlayer()->roleid = 700;
  auto& first = Get<ActorSaveData>();
  EXPECT_NE(&nobody, &first);
  EXPECT_TRUE(ClientSaveData::GetDataKey<ActorSaveData>().ends_with("ActorSaveData700"));
  CurPlayer()->roleid = 701;
  EXPECT_NE(&first, &Get<ActorSaveData>());
  EXPECT_TRUE(ClientSaveData::GetDataKey<LoginSaveData>().ends_with("LoginSaveData"));
}

TEST_F(SaveTest, ThePasswordIsNeverStoredReadable) {
  auto& account = Get<QuickAuthSaveData>();
  account.m_uuid = "fern";
  account.m_pwd = "sunflower";
  account.Save();
  EXPECT_NE(Stored<QuickAuthSaveData>().find("fern"), std::string::npos);
  EXPECT_EQ(Stored<QuickAuthSaveData>().find("sunflower"), std::string::npos);
  EXPECT_EQ(Reloaded<QuickAuthSaveData>().m_pwd, "sunflower");

  // An earlier version wrote it as it was.
  EXPECT_EQ(From<QuickAuthSaveData>(R"({"uuid":"fern","pwd":"sunflower"})").m_pwd, "sunflower");
  EXPECT_EQ(Stored<QuickAuthSaveData>().find("sunflower"), std::string::npos);
  EXPECT_EQ(Reloaded<QuickAuthSaveData>().m_pwd, "sunflower");

  Keys.Key.back() = 'x';
  EXPECT_EQ(Reloaded<QuickAuthSaveData>().m_pwd, std::nullopt);
  Keys.Key.clear();
  account.Save();
  EXPECT_EQ(Stored<QuickAuthSaveData>(), R"({"uuid":"fern"})");
}

TEST_F(SaveTest, TheKeyFileIsPrivate) {
  std::string path = testing::TempDir() + "keys/" + std::to_string(getpid());
  std::string key = FileKeyStore(path).ApplicationKey();
  EXPECT_EQ(key.size(), 32u);
  EXPECT_EQ(FileKeyStore(path).ApplicationKey(), key);
  struct stat facts;
  ASSERT_EQ(stat(path.c_str(), &facts), 0);
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
  // What others could have read is no secret any more, and a key that was cut protects nothing.
  chmod(path.c_str(), 0644);
  std::string second = FileKeyStore(path).ApplicationKey();
  EXPECT_EQ(second.size(), 32u);
  EXPECT_NE(second, key);
  for (size_t length : {size_t{0}, size_t{31}}) {
    ASSERT_TRUE(ReplaceFile(path, std::string(length, 'k')));
    EXPECT_EQ(FileKeyStore(path).ApplicationKey().size(), 32u) << length;
  }
  std::filesystem::remove(path);
}

TEST_F(SaveTest, AClosedLogStaysClosed) {
  SavedLogSwitch logSwitch;
  EXPECT_FALSE(logSwitch.IsCloseLog());
  logSwitch.SetIsCloseLog(true);
  EXPECT_GT(Reloaded<CommFlagSaveData>().VqLogger_IsCloseLog2, 0);
}
}  // namespace
