// Commands that run in the client. Features add those of their own.
#include "base/error.h"
#include "base/format.h"
#include "base/text.h"
#include "client/battle/control/battle_net_mgr.h"
#include "core/log/b_logger.h"
#include "core/log/vq_logger.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/vq_resources.h"
#include "core/routine/coroutine_mgr.h"
#include "core/util/b_profiler.h"
#include "engine/frame/clock.h"
#include "engine/layout/layouts.h"
#include "engine/scene/node.h"
#include "features/developers/debug/effect_benchmark.h"
#include "features/developers/debug/perform_bench_sys.h"
#include "features/developers/gm_console/gm_console.h"
#include "features/social/platform_windows/platform_windows.h"
#include "game/data/data_center_sys.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/gm/client_gm.h"
#include "ui/item/booty_helper.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

namespace {
using Words = ClientGm::Words;

ClientGm& Gm() { return ClientGm::Instance(); }

// Formats a text and shows it in the console as an answer. The format's placeholders are numbered
// from 0, in the order of the values.
template <class... A>
void Answer(std::string_view format, const A&... values) {
  ClientGm::OnText(Format(format, values...));
}
void CloseConsole() { UISys::Mgr().CloseWindow("GMPanel"); }

// For commands that can't go on without a number: anything else throws with the word in the
// message, so the caller's next step never happens.
int32_t NumberIn(const std::string& word) {
  int32_t number = 0;
  if (!ParseNumber(word, number)) throw GameError("no number: " + word);
  return number;
}

// --- memory and time

void CollectGarbage(const Words&) {
  VqResources::CollectGC();
  VqResources::UnloadUnusedAssets();
}

// There are no memory snapshots: both commands only tell how much memory is used.
void TakeSnapshot(const Words& words) {
  if (!QexPlatform::IsEditorPlatform()) return VqLogger::Warning("not support snap");
  if (words.empty()) Answer("$DumpMemory fileName");
}
void CompareSnapshots(const Words& words) {
  if (!QexPlatform::IsEditorPlatform()) return VqLogger::Warning("not support snapcmp");
  if (words.size() < 2) Answer("$snapcmp prev next");
}

// "timescale 2" runs the game twice as fast. Without a word, or with one that is no number, the
// scale stays as it is.
void SetTimeScale(const Words& words) {
  float scale = 1;
  if (!words.empty() && ParseNumber(words[0], scale)) Clock::SetScale(scale);
}

// Logs one error after a frame and another half a second later, so both come from a routine that
// was resumed and not from the command itself.
Routine TestRoutine() {
  co_await NextFrame();
  BLogger::Error("test null");
  co_await WaitSeconds(0.5f);
  VqLogger::Error("test coroutine log");
}
void RunTestRoutine(const Words&) {
  VqLogger::Error("start test corutine");
  CoroutineMgr::Instance().StartGlobalCoroutine("test", TestRoutine());
}

// No word at all means level -1. A word that is no number throws before the level is touched.
void SetProfileLevel(const Words& words) { QexProfiler::SetProfileLevel(words.empty() ? -1 : NumberIn(words[0])); }

void SetBenchCount(const Words& words) {
  if (words.empty()) return;
  // The number is read first, so a wrong word leaves the old count in place. The answer shows what
  // was stored.
  int32_t count = PerformBenchSys::Instance().m_testCount = NumberIn(words[0]);
  Answer("curr: {0}", count);
}

// --- switches

void SwitchHostScreen(const Words&) { QexPlatform::debugWXScreen = !QexPlatform::debugWXScreen; }
void SwitchNotchScreen(const Words&) { Gm().debugNotchScreen = !Gm().debugNotchScreen; }
// The flag is turned before the event goes out, so whoever handles the event and reads the flag
// finds the new state. The next switch keeps the same order.
void SwitchBattleDebug(const Words&) {
  Gm().HideBattleDebugUI = !Gm().HideBattleDebugUI;
  GameEvent::Get<ICommUI>().OnGMBattleDebugUIStateChange();
}
void SwitchBattleUi(const Words&) {
  Gm().HideAllBattleUI = !Gm().HideAllBattleUI;
  GameEvent::Get<ICommUI>().OnGMBattleHideAllUI();
}
void SwitchBattleRecord(const Words&) {
  // The assignment gives back the new state, and the answer is chosen by that.
  bool isOn = Gm().SaveBattleRecord = !Gm().SaveBattleRecord;
  Answer(isOn ? "已开启保存战斗录像功能.\n保存路径为EditorData/BattleLog." : "已关闭保存战斗录像功能.");
}

// --- battles

void AskHowToVisit(const Words& words) {
  if (words.empty()) Answer("usage:visitbattle log_file");
}
// Sends the request only if the first word is a number, so a typing error never starts chapter 0.
void StartChapter(const Words& words) {
  int32_t chapter = 0;
  if (!words.empty() && ParseNumber(words[0], chapter)) BattleNetMgr::Instance().StartChapterReq({.id = chapter});
}

// --- things to look at

void ShowRelive(const Words&) {
  // Time stands still from here on, and nothing in this command starts it again. "timescale 1"
  // does.
  GameEvent::Get<IBattleUI>().ShowReliveUI();
  Clock::SetScale(0);
}
// Gets all the words of "show", so the first is the window's name and the id is the second, as in
// "show itemtip 3001".
void ShowItemTip(const Words& words) {
  int32_t id = 0;
  if (words.size() < 2 || !ParseNumber(words[1], id)) return;
  BootyHelper::SimpleClickFunc(static_cast<uint32_t>(id), BootyItemType::BOOTY_ITEM_TYPE_GOODS);
}

// An address, or before it the four margins of the page.
void ShowOtherGame(const Words& words) {
  if (words.size() < 2) return;
  // The number of words decides which form was meant. Word 0 is "daoke", so four margins and an
  // address make six words, and with fewer the address is word 1.
  if (words.size() < 6) return ShowDaoKeApp(words[1]);
  int32_t margins[4];
  for (size_t i = 0; i < 4; ++i) ParseNumber(words[i + 1], margins[i]);
  ShowDaoKeApp({margins[0], margins[1], margins[2], margins[3]}, words[5]);
}

// Compares the first word with each name in turn. The helpers get all the words, including the
// name. A name that isn't listed opens nothing, but the console closes all the same.
void ShowWindow(const Words& words) {
  const std::string name = words.empty() ? "" : words[0];
  // The flag tells whether the window is opened as a full one.
  auto open = [](const char* window, bool isFull) { OpenWindow(window, {0}, isFull); };
  if (name == "relive") ShowRelive(words);
  if (name == "keep") open("KeepBattlePlantUI", true);
  if (name == "res") open("ResLevelUI", true);
  if (name == "comment") open("StoreCommentUI", false);
  if (name == "daoke") ShowOtherGame(words);
  if (name == "itemtip") ShowItemTip(words);
  CloseConsole();
}

// Places a copy of a template in the scene, where it stays for good.
void PlaceTemplate(const Words& words) {
  if (words.empty()) return;
  // The template's path is the first word, and no parent is given. Only a node that was really
  // made enters the scene.
  Handle<Node> node = VqResources::AllocGameObject(words[0], nullptr);
  if (node) node->EnterScene(true);
}

// A number is tried first, so "effects 3" replays result 3 of the last run and is never taken as
// part of a path. Any other word picks the effects to play, and no word picks all of them.
void PlayEffects(const Words& words) {
  uint32_t number = 0;
  if (!words.empty() && ParseNumber(words[0], number)) return EffectBenchmarkRunner::Instance().ViewEffect(number);
  // Works on a copy of the text. The characters go through unsigned char because tolower is
  // undefined for negative values, which bytes beyond ASCII can have.
  const auto lower = [](std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
  };
  std::vector<std::string> effects;
  for (const std::string& path : Layouts::Paths()) {
    // Both sides are lowered, so "ice" finds "Effect/IceRain". The first word is read only if
    // there is one.
    const bool isWanted = words.empty() || lower(path).find(lower(words[0])) != std::string::npos;
    // Unlike the search, the folder's name is compared with its capital letter.
    if (path.starts_with("Effect/") && isWanted) effects.push_back(path);
  }
  // Uses the default parameters: medium detail and two seconds for each effect. While another run
  // is going on, the request is dropped.
  EffectBenchmarkRunner::Instance().StartBenchmark(effects);
}

// --- what the client knows

void TellDirectoryPath(const Words&) {
  // The path goes to the log as a warning, not to the console as an answer.
  BLogger::Warning("GM-ShowXgDirFullPath:{0}", DataCenterSys::Instance().DirMgr().m_dirFullPath);
}
void CheckApplication(const Words& words) {
  if (!words.empty()) Answer("包:{0}是否安装:{1}", words[0], VqQexLib::CheckApplication(words[0]));
}
void SeeAttributes(const Words&) { CloseConsole(); }

// For commands that have no meaning here: their names are taken, so that nobody else uses them.
void DoNothing(const Words&) {}

// Pairs the typed name with a plain function that gets the words behind that name. A new command
// needs only a function and a row here.
constexpr struct {
  const char* Name;
  void (*Run)(const Words&);
} kClientCommands[] = {
    {"gc", &CollectGarbage},
    {"snap", &TakeSnapshot},
    {"snapcmp", &CompareSnapshots},
    {"testlua", &DoNothing},
    {"bloom", &DoNothing},
    {"bias", &DoNothing},
    {"soft", &DoNothing},
    {"testcort", &RunTestRoutine},
    {"tp", &SetProfileLevel},
    {"bt", &SetBenchCount},
    {"effects", &PlayEffects},
    {"ut_timer", &DoNothing},
    {"testbattle", &DoNothing},
    {"visitbattle", &AskHowToVisit},
    {"DebugNScreen", &SwitchNotchScreen},
    {"DebugWXScreen", &SwitchHostScreen},
    {"HideBattleDebugUI", &SwitchBattleDebug},
    {"HideAllBattleUI", &SwitchBattleUi},
    {"seeattr", &SeeAttributes},
    {"start", &DoNothing},
    {"SaveBattleRecord", &SwitchBattleRecord},
    {"gochapter", &DoNothing},
    {"show", &ShowWindow},
    {"timescale", &SetTimeScale},
    {"loadres", &PlaceTemplate},
    {"startchapter", &StartChapter},
    {"showXgDir", &TellDirectoryPath},
    {"checkapp", &CheckApplication},
};
}  // namespace

void AddClientCommands() {
  for (const auto& command : kClientCommands) Gm().RegGmCmd(command.Name, command.Run);
}
