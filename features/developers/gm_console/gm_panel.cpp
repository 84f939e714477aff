/*
 * Runs developer commands from a window: rows of two config tables become buttons, and typed lines
 * run as well. A command button fills the input fields; running reads them back, joins order, id
 * and number into one line and hands it to ClientGm or sends it as a CSGMReq. Free lines and
 * batches take another path, through QexUtil. Answers from both sides end in the same result text.
 * What has run goes into a history in ClientGm, from which the panel recalls older entries through
 * two indices of its own. InGame_gm_console has to run first, since it adds the controller that
 * opens the panel.
 */
#include <ctime>

#include "base/text.h"
#include "config/rows/build.h"
#include "config/rows/chapter.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/tables/res_dictionary.h"
#include "core/log/vq_logger.h"
#include "core/package/developer.h"
#include "core/package/qex_platform.h"
#include "engine/ui/keys.h"
#include "features/developers/gm_console/gm_console.h"
#include "features/developers/gm_console/gm_console_ui.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/gm/client_gm.h"
#include "game/gm/save_gm.h"
#include "game/net/request.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/login.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::GMBatchConfig;
using ResDef::GMCommandConfig;

namespace {
// Compared with GmType. Run treats any value but 1 as a server command, while the button columns
// list just 1 and 2, so a row of another type has no button yet can still be typed.
constexpr uint32_t kClientCommand = 1;
constexpr uint32_t kServerCommand = 2;
constexpr const char* kLineUpCommand = "CustomizeBattleArray";

// The table is a local static, built at the first call and shared from then on by the lookup and
// the buttons.
const RowList<GMCommandConfig>& Commands() {
  static ResDictionary<uint32_t, GMCommandConfig> table{&GMCommandConfig::GmId};
  return table.RawList();
}
const RowList<GMBatchConfig>& Batches() {
  static ResDictionary<uint32_t, GMBatchConfig> table{&GMBatchConfig::BatchId};
  return table.RawList();
}

// Compares the whole order, case included, row by row. The first of two equal orders wins, and an
// unknown one gives null, which callers have to check.
Ptr<const GMCommandConfig> FindCommand(std::string_view order) {
  for (Ptr<const GMCommandConfig> row : Commands()) {
    if (row->GmOrder == order) return row;
  }
  return nullptr;
}

// What the drop-down offers as the id of a command: each begins with its number.
List<std::string> OptionsOf(uint32_t assConfig) {
  List<std::string> options;
  auto add = [&](const auto& rows, auto textOf) {
    for (auto row : rows) options.push_back(textOf(*row));
  };
  // OnDropdown cuts an option at its first space and uses the part before it, so "101 - Name"
  // yields 101. A new case has to keep the id in front, followed by a space. Numbers without a
  // case, 0 among them, give an empty list.
  switch (assConfig) {
    case 1:
      add(ItemTables().DicCurrencyTypeCfgs(),
          [](const auto& row) { return Format("{0} - {1}", row.CurrencyType, row.CurrencyName); });
      break;
    case 2:
      add(PlantTables().GetAllPlantCfgList(),
          [](const auto& row) { return Format("{0} - {1}", row.PlantID, row.Name); });
      break;
    case 3:
      add(LevelTables().GetAllChapterConfig(),
          [](const auto& row) { return Format("{0} - {1}", row.ChapterID, row.Name); });
      break;
    case 4:
      // With two ids in the text it is GroupID, the first, that reaches the id field; BuildID is
      // there for reading.
      add(SkillConfigMgr::Instance().GetBuildConfigs(),
          [](const auto& row) { return Format("{0} - {1} - {2}", row.GroupID, row.BuildID, row.Name); });
      break;
    case 5: {
      static ResDictionaryList<uint32_t, ResDef::GamePlayBoxLibCfg> table{&ResDef::GamePlayBoxLibCfg::BoxLibId};
      add(table.RawList(), [](const auto& row) { return Format("{0} - 宝箱", row.BoxLibId); });
      break;
    }
    default: break;
  }
  return options;
}

// By the clock of this device.
std::string TomorrowAtThisTime() {
  constexpr int32_t kDay = 86400;
  // The seconds come from the server; the device contributes its time zone, through localtime_r.
  // Adding 86400 seconds moves the local hour if the clocks change in between.
  std::time_t time = TimeUtil::GetServerSeconds() + kDay;
  std::tm local{};
  localtime_r(&time, &local);
  // The format yields 19 characters and a terminator for four-digit years, so 32 bytes are enough.
  char text[32];
  std::strftime(text, sizeof(text), "%Y-%m-%d %H:%M:%S", &local);
  return text;
}
}  // namespace

struct GMQuickItem : Bound<GMQuickItem, GMQuickItemView, UIEventItem<GMQuickItem>> {
  void SetValue(std::string_view name, Click action) {
    m_textName->SetText(name);
    BindClickEvent(std::move(action));
  }
  // Changes the label alone and keeps the click action, which lets UpdateLogLevel rename its
  // button at any time.
  void SetName(std::string_view name) { m_textName->SetText(name); }
};

struct GMPanel : Bound<GMPanel, GMPanelView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  void BindMemberProperty() override {
    m_inputOldGm->OnEndEdit.Add<&GMPanel::OnEndEditor>(this);
    m_ddId->OnPick.Add<&GMPanel::OnDropdown>(this);
  }
  void OnCreate() override {
    // Client commands report through OnText and server commands through the reply handler; both
    // are bound before the buttons exist, so no click can come before them.
    ClientGm::OnText.Add<&GMPanel::ShowText>(this);
    RegCmdHandle<&GMPanel::HandleGmRes>(this);
    CreateQuickButton();
  }
  void OnVisible() override { m_inputGm->BeginEdit(); }
  void OnUpdate() override { ProcessInput(); }

  void OnClickCheckSvrGmBtn() {
    if (!QexPlatform::IsEditorPlatform()) ShowTip("编辑器才支持.");
  }
  // Closing takes two consents: this button's true and ExecuteClose == 1 in the row. The other
  // button passes false and keeps the panel open for any row.
  void OnClickExecuteBtn() { OnClickEditor(true); }
  void OnClickExecuteNoCloseBtn() { OnClickEditor(false); }
  void OnClickLastExecuteBtn();

 private:
  static UIManager& Mgr() { return UISys::Mgr(); }

  void ExcuteGM(const std::string& text);
  void OnEndEditor(const std::string& text);
  void ShowText(const std::string& text);
  void Keep(const std::string& text);
  void HandleGmRes(CSMsgResult result, const Ref<net::CSGMRes>& reply);
  void ProcessInput();

  void OnClickEditor(bool mayClose);
  void Run(const GMCommandConfig& row, int32_t times, bool mayClose);
  void ExcuteCfgGM(const GMCommandConfig& row);
  void ExcuteBatchGM(const GMBatchConfig& batch);
  void OnDropdown(int32_t index);
  void ClearGmPanel();
  void Fill(const GMCommandConfig& command, int32_t times);

  struct QuickGmButton {
    std::string m_name;
    std::function<void()> Action;
  };
  std::vector<Handle<GMQuickItem>> AddQuickButtons(Handle<Node> parent, const std::vector<QuickGmButton>& buttons);
  void CreateQuickButton();
  std::vector<QuickGmButton> ListRmdGmOther();
  void UpdateLogLevel();
  void SwitchMonsterHp();

  int32_t m_gmCommendindex = 0;     // in the history of texts, 0: the newest
  int32_t m_gmCfgCommendindex = 0;  // the same for commands of the table
  // The button that switches the log, kept because its label changes with the state.
  Handle<GMQuickItem> m_openLogLabel;
};

// --- free texts

void GMPanel::ExcuteGM(const std::string& text) {
  if (!text.empty()) {
    ClientGm::Instance().AddCommend(text);
    m_gmCommendindex = 0;
  }
  QexUtil::ExcuteGM(text);
}

void GMPanel::OnEndEditor(const std::string& text) {
  if (text.empty()) return;
  // The whole text is recorded first, then each line that isn't blank once more by ExcuteGM.
  // Pasting "a", a blank line and "b" records the block and runs a and b, each trimmed.
  ClientGm::Instance().AddCommend(text);
  m_inputOldGm->SetText("");
  for (std::string_view line : Split(text, '\n')) {
    if (!Trim(line).empty()) ExcuteGM(std::string(Trim(line)));
  }
}

void GMPanel::ShowText(const std::string& text) {
  ShowDone(text);
  Keep(text);
}

void GMPanel::Keep(const std::string& text) {
  m_textResult->SetText(m_textResult->GetText() + "\n" + text);
  m_scrollResult->SetNormalizedPosition({0, 0});
}

void GMPanel::HandleGmRes(CSMsgResult result, const Ref<net::CSGMRes>& reply) {
  // The reply is read on success alone; a failure shows the result code instead and keeps it in
  // the result text too.
  if (result == CSMsgResult::NoError) return ShowText(reply->msg);
  const std::string refusal = Format("发送GM失败:{0}", result);
  ShowTip(refusal);
  Keep(refusal);
}

// The next older entry; behind the oldest one the newest again.
template <class T>
static T Recall(bool (ClientGm::*find)(int32_t, T&) const, int32_t& index) {
  T found{};
  bool isThere = (ClientGm::Instance().*find)(index, found);
  // On a miss the finder may still have filled in an entry. With three entries, indices 0, 1 and 2
  // are found and leave 3; if the miss at 3 hands back the newest, that one is now shown and the
  // next index is 1. If nothing was filled in, the index returns to 0.
  index = isThere ? index + 1 : found == T() ? 0 : 1;
  return found;
}

void GMPanel::ProcessInput() {
  // Asked each frame from OnUpdate. An empty history leaves the typed text alone, but the field
  // still gets the focus.
  if (!Keys::WasPressed(Key::Up)) return;
  std::string text = Recall(&ClientGm::GetCommendByIndex, m_gmCommendindex);
  if (!text.empty()) m_inputOldGm->SetText(text);
  m_inputOldGm->BeginEdit();
}

// --- commands of the table

void GMPanel::OnClickEditor(bool mayClose) {
  if (m_inputTimes->GetText().empty()) return;
  const std::string& order = m_inputGm->GetText();
  if (order == kLineUpCommand) return;  // battles take no line-up of testers yet
  Ptr<const GMCommandConfig> row = FindCommand(order);
  if (!row) return ShowTip("请输入正确的GM命令！");
  // The number is kept as typed, and before the times are checked; the command itself then goes on
  // like any other.
  if (order == "setNeedExpCfgRate") ClientGm::Instance().NeedExpCfgRate = m_inputNum->GetText();
  int32_t times = 0;
  ParseNumber(m_inputTimes->GetText(), times);
  // From 1 to 10 repeats are accepted; 0 or 11 run nothing and show no tip.
  if (times >= 1 && times <= 10) Run(*row, times, mayClose);
}

void GMPanel::Run(const GMCommandConfig& row, int32_t times, bool mayClose) {
  // A fresh record for each run, because the table row is const and the history has to hold the id
  // and number that were entered.
  auto saved = MakeRef<SaveGm>();
  GMCommandConfig& command = saved->saveCfg;
  command.GmOrder = row.GmOrder;
  command.GmType = row.GmType;
  command.ExecuteClose = row.ExecuteClose;
  command.ExecutePerLevel = row.ExecutePerLevel;
  saved->BatchNum = times;

  std::string line = row.GmOrder;
  // An empty field adds nothing, not even a placeholder: order "x" with id 101 and number 5 gives
  // "x 101 5", but without the id it gives "x 5", where 5 becomes the first argument. The id has
  // to be appended before the number. The parsed value goes into both the line and the record.
  auto append = [&](const Input& input, uint32_t& number) {
    if (input.GetText().empty()) return;
    ParseNumber(Trim(input.GetText()), number);
    line += " " + std::to_string(number);
  };
  append(*m_inputId, command.ItemId);
  append(*m_inputNum, command.ItemNum);

  // The loop touches locals and the row but no member of the panel, so repeats can go on even
  // after a command has closed it. The line is the same each time.
  for (int32_t i = 0; i < times; ++i) {
    if (row.GmType == kClientCommand) {
      ClientGm::Instance().HandleClientGM(line);
    } else {
      Request<net::CSGMReq> request;
      request->input = line;
      request.Send();
    }
  }
  // Recorded once however often it ran, with the count in BatchNum. This needs no panel and can
  // stand before the check; the members below can't.
  ClientGm::Instance().AddCommendCfg(saved);
  if (IsDestroyed()) return;  // the command has closed the panel
  m_gmCfgCommendindex = 0;
  ClearGmPanel();
  if (row.ExecuteClose == 1 && mayClose) Close();
}

// Resets the index for free texts but leaves m_gmCfgCommendindex alone. OnClickLastExecuteBtn
// clears the panel at each click, and could never get past the newest entry if that index were
// reset here.
void GMPanel::ClearGmPanel() {
  m_ddId->SetOptions({});
  m_ddId->SetActive(false);
  m_gmCommendindex = 0;
  for (Handle<Input> input : {m_inputGm, m_inputTimes, m_inputNum, m_inputId}) input->SetText("");
}

void GMPanel::Fill(const GMCommandConfig& command, int32_t times) {
  ClearGmPanel();
  m_inputGm->SetText(command.GmOrder);
  // Zero stands for "not given": the field stays empty, and Run then leaves the argument out of
  // the line.
  if (command.ItemId != 0) m_inputId->SetText(std::to_string(command.ItemId));
  if (command.ItemNum != 0) m_inputNum->SetText(std::to_string(command.ItemNum));
  m_inputTimes->SetText(std::to_string(times));
}

void GMPanel::OnClickLastExecuteBtn() {
  // Cleared before the recall, so an empty history leaves an empty panel rather than the previous
  // command.
  ClearGmPanel();
  Ref<SaveGm> last = Recall(&ClientGm::GetCommendCfgByIndex, m_gmCfgCommendindex);
  if (last) Fill(last->saveCfg, last->BatchNum);
}

void GMPanel::ExcuteCfgGM(const GMCommandConfig& row) {
  // The fields have to be filled even for a direct run, because Run takes id and number from them
  // and not from the row.
  Fill(row, 1);
  // Run clears the fields and may close the panel, so the drop-down is set up just for commands
  // that wait for more input.
  if (row.ExecuteDirectly == 1) return Run(row, 1, true);
  m_ddId->SetOptions(OptionsOf(row.AssConfig));
  m_ddId->SetActive(row.AssConfig != 0);
}

void GMPanel::OnDropdown(int32_t index) {
  // The index must be a place in the current options. The text goes into the id field, where Run
  // picks it up like a typed id.
  m_inputId->SetText(Split(m_ddId->Options()[static_cast<size_t>(index)], ' ')[0]);
}

void GMPanel::ExcuteBatchGM(const GMBatchConfig& batch) {
  for (const ResDef::BatchData& order : batch.BatchOders) {
    const std::string& line = order.BatchDName;
    // The first word alone is looked up, but the whole line runs, arguments included. Empty lines
    // and unknown orders are skipped without a tip.
    Ptr<const GMCommandConfig> row = line.empty() ? nullptr : FindCommand(Split(line, ' ')[0]);
    // The "$" marks a client command for this path: "x 5" becomes "$x 5" if the row has type 1,
    // and stays as it is otherwise.
    if (row) ExcuteGM(row->GmType == kClientCommand ? "$" + line : line);
  }
  Close();
}

// --- buttons

std::vector<Handle<GMQuickItem>> GMPanel::AddQuickButtons(Handle<Node> parent,
                                                          const std::vector<QuickGmButton>& buttons) {
  std::vector<Handle<GMQuickItem>> items;
  ShowAll(items, buttons, parent, [&](auto& item, auto& button) {
    // Copies the action, since the list of buttons may be a temporary that is gone by the time of
    // a click, and drops the item that the click passes along.
    auto run = [action = button.Action](Handle<GMQuickItem>) { action(); };
    item.SetValue(button.m_name, GMQuickItem::Click::Fn(this, run));
  });
  return items;
}

void GMPanel::CreateQuickButton() {
  auto commands = [this](uint32_t type) {
    std::vector<QuickGmButton> buttons;
    for (Ptr<const GMCommandConfig> row : Commands()) {
      if (row->GmType == type) buttons.push_back({row->GmDes, [this, row] { ExcuteCfgGM(*row); }});
    }
    return buttons;
  };
  std::vector<QuickGmButton> batches;
  for (Ptr<const GMBatchConfig> row : Batches()) {
    batches.push_back({row->BatchDes, [this, row] { ExcuteBatchGM(*row); }});
  }
  AddQuickButtons(m_tfBatch, batches);
  AddQuickButtons(m_tfLeft, commands(kServerCommand));
  AddQuickButtons(m_tfRight, commands(kClientCommand));
  // Place 1 is the log switch in ListRmdGmOther; moving it there without changing this index would
  // rename another button. The label must be set before UpdateLogLevel uses it.
  m_openLogLabel = AddQuickButtons(m_tfOther, ListRmdGmOther())[1];
  UpdateLogLevel();
}

std::vector<GMPanel::QuickGmButton> GMPanel::ListRmdGmOther() {
  ClientGm& gm = ClientGm::Instance();
  // Keeps the bare pointer to the name, so the name has to outlive the button, as string literals
  // do.
  auto pick = [this](const char* window) {
    return [this, window] {
      Close();
      OpenWindow(window);
    };
  };
  auto switchLog = [this] {
    VqLogger::SetIsCloseLog(!VqLogger::IsCloseLog());
    UpdateLogLevel();
  };
  auto switchBattleUi = [&gm] {
    // Switched before the event is sent, so that a listener reading the flag sees the new value.
    gm.ActiveBattleMainUI = !gm.ActiveBattleMainUI;
    GameEvent::Get<ICommUI>().OnGMActiveBattleMainUI();
  };
  auto chooseLineUp = [this] {
    m_inputGm->SetText(kLineUpCommand);
    m_inputTimes->SetText("1");
  };
  return {{"英雄大全", [] {}},
          {"关闭日志", switchLog},
          {"道具大全", pick("GMGoodsUI")},
          {"装备大全", pick("GMEquipUI")},
          {"宝石大全", pick("GMGemUI")},
          {"显隐血量", [this] { SwitchMonsterHp(); }},
          {"服务器时间加24H", [this] { ExcuteGM("settime " + TomorrowAtThisTime()); }},
          {"隐藏/显示局内战斗UI", switchBattleUi},
          {"自定义局内阵容", chooseLineUp},
          {"局外设置晋级功能（开/关）", [&gm] { gm.SkipPlayWinAnimtimer = !gm.SkipPlayWinAnimtimer; }},
          {"开启保存录像功能（开/关）", [this] { ExcuteGM("$SaveBattleRecord"); }}};
}

void GMPanel::UpdateLogLevel() {
  VqLogger::UpdateLogLevel();
  // The label names what the next click does, not the present state: while the log is closed it
  // offers to open it.
  m_openLogLabel->SetName(VqLogger::IsCloseLog() ? "打开日志" : "关闭日志");
}

void GMPanel::SwitchMonsterHp() {
  Close();
  // From here on nothing belongs to the panel, which has just been closed. The flag changes before
  // OnShowMonsterHp, so its listeners find the new value.
  ClientGm& gm = ClientGm::Instance();
  gm.ShowMonsterHp = !gm.ShowMonsterHp;
  BLogger::Warning(gm.ShowMonsterHp ? "已打开怪物血量显示" : "已关闭怪物血量显示");
  ClientGm::OnShowMonsterHp();
}

struct InputUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&InputUIController::OnShowGMUI>(ICommUI_Event::ShowGmPannel, this);
  }
  void OnShowGMUI() {
    // Asked at each event rather than when registering, so switching IsOn takes effect without a
    // restart.
    if (Developer::IsOn) UISys::Mgr().ShowWindowAsync<GMPanel>();
  }
};

void InGame_gm_console() {
  RegisterWindows<GMPanel>();
  AddController<InputUIController>();
  AddItemPickers();
  AddClientCommands();
  AddBattleCommands();
}
