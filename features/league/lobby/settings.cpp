// What leaders change: the name, the notice, the emblem.
#include "config/rows/league.h"
#include "features/league/lobby/lobby_windows.h"
#include "game/event/ILeagueUI.h"
#include "game/league/league_net_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "ui/league/league_windows.h"
#include "ui/look/ui_sprite_helper.h"

// A tap sends the request and leaves the window open. It closes on OnRenameSuccess; without that
// event the window and the typed name stay.
struct ChangeLeagueNameUI : Bound<ChangeLeagueNameUI, ChangeLeagueNameUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override { AddUIEvent<&ChangeLeagueNameUI::Close>(ILeagueUI_Event::OnRenameSuccess); }
  void OnCreate() override { m_textCost->SetText("500"); }
  void OnClickChangeInfoBtn() {
    if (!m_inputNode->GetText().empty()) LeagueNetMgr::Instance().LeagueRenameReq(m_inputNode->GetText());
  }
};

struct ChangeLeagueInfoUI : Bound<ChangeLeagueInfoUI, ChangeLeagueInfoUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  // The notice window also waits for its success event, so saving doesn't lose a text that hasn't
  // been accepted yet.
  void RegisterEvent() override { AddUIEvent<&ChangeLeagueInfoUI::Close>(ILeagueUI_Event::OnChangeNoticeSuccess); }
  void OnClickCancelBtn() { Close(); }
  void OnClickSaveBtn() {
    if (!m_inputNotice->GetText().empty())
      LeagueNetMgr::Instance().LeagueChangeNoticeReq(m_inputNotice->GetText());
  }
};

// A flag in the list, or a totem in the colours of the chosen flag.
struct LeagueSettingsFlagItem
    : Bound<LeagueSettingsFlagItem, LeagueSettingsFlagItemView, UIEventItem<LeagueSettingsFlagItem>> {
  using Row = Ptr<const ResDef::LeagueFlagConfig>;
  // Must run before Select and SetColor, which read Cfg. With UnlockParam[0] = 5, a league of
  // level 4 gets the item locked and one of level 5 gets it open.
  void Init(Row row, int32_t level) {
    Cfg = row;
    const bool isLocked = level < row->UnlockParam[0];
    m_goMask->SetActive(isLocked);
    // A locked item is normally shown under its mask; with DisplayType 1 it stays hidden until the
    // level is reached.
    m_go->SetActive(!isLocked || row->DisplayType != 1);
    UISpriteHelper::SetSprite(m_imgFlag, row->FlagIcon);
  }
  void Select(int32_t id) { m_goSelect->SetActive(id == Cfg->FlagID); }
  void SetColor(int32_t flagId) { LeagueHelper::SetTotem(m_imgFlag, Cfg->FlagID, flagId); }

  Row Cfg;
};

struct LeagueFlagSettingsUI : Bound<LeagueFlagSettingsUI, LeagueFlagSettingsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override {
    constexpr int32_t kFlag = 1, kTotem = 2;
    const auto& league = LeagueData().LeagueBaseData();
    if (!league) return;
    m_level = league->Level;
    // An emblem that the table doesn't know stays until another one is chosen.
    m_curFlagId = league->LeagueFlag;
    m_curTotemId = league->LeagueTotem;
    // The level and both ids must be set by now: Fill passes m_level to Init, and ShowChoice marks
    // the chosen items once they exist.
    Fill(m_flagItems, kFlag, m_tfFlagContent, m_itemFlag);
    Fill(m_totemItems, kTotem, m_tfTotemContent, m_itemTotem);
    ShowChoice();
  }
  void OnClickAcceptAllBtn() {
    // Both ids go in one request, so changing the flag alone sends the current totem along.
    // Without league data m_level is still 0 and the window closes without sending. Closing
    // doesn't wait for the answer.
    if (m_level > 0) LeagueNetMgr::Instance().LeagueChangeFlagTotemInfoReq(m_curFlagId, m_curTotemId);
    Close();
  }

 private:
  using Items = std::vector<Handle<LeagueSettingsFlagItem>>;
  template <class Template>
  void Fill(Items& items, int32_t type, Handle<Node> place, Template itemTemplate) {
    RowList<ResDef::LeagueFlagConfig> rows;
    for (const auto& row : LeagueTables().GetLeagueFlagCfgList()) {
      if (row->FlagType == type) rows.push_back(row);
    }
    ShowAll(items, rows, place, itemTemplate, [&](LeagueSettingsFlagItem& item, auto& row) {
      item.Init(row, m_level);
      item.BindClickEvent<&LeagueFlagSettingsUI::Choose>(this);
    });
  }
  void Choose(Handle<LeagueSettingsFlagItem> item) {
    constexpr int32_t kByLevel = 1, kFlag = 1;
    const auto& row = *item->Cfg;
    // A refused tap returns before the ids change, so the earlier choice stays marked and is still
    // what the accept button sends.
    if (row.UnlockType == kByLevel && m_level < row.UnlockParam[0]) return ShowTip(21150079, row.UnlockParam[0]);
    (row.FlagType == kFlag ? m_curFlagId : m_curTotemId) = row.FlagID;
    ShowChoice();
  }
  void ShowChoice() {
    for (const auto& flag : m_flagItems) flag->Select(m_curFlagId);
    // Totems are drawn in the chosen flag's colours, so a new flag means recolouring all of them,
    // not just moving the mark.
    for (const auto& totem : m_totemItems) {
      totem->Select(m_curTotemId);
      totem->SetColor(m_curFlagId);
    }
    LeagueHelper::SetFlag(m_imgFlag, m_curFlagId);
    LeagueHelper::SetTotem(m_imgTotem, m_curTotemId, m_curFlagId);
  }

  int32_t m_level = 0;  // 0: nothing is known of the league
  int32_t m_curFlagId = 0, m_curTotemId = 0;
  Items m_flagItems, m_totemItems;
};

void AddSettingWindows() { RegisterLeagueWindows<ChangeLeagueNameUI, ChangeLeagueInfoUI, LeagueFlagSettingsUI>(); }
