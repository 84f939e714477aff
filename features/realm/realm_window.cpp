// The window of the realm: a page for each way in which the player himself grows.
#include <algorithm>

#include "config/rows/player_level.h"
#include "features/realm/realm_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IJingJieUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

// The values serve as tab ids and as the numbers that OnAsked receives, so 3 asks for Talent and 4
// for Awake. Their order counts too, because OnSwitchAction compares against Talent.
enum class JingJieUIPageType : int32_t { None, XiuLian, DanYao, Talent, Awake, Max };

static bool CanAwaken() {
  // With no awakening open the list is empty and the answer is false.
  return std::ranges::any_of(OpenAwakenings(), [](const Awakening& line) { return AwakeRed(line.Function); });
}

struct JingJieUI : Bound<JingJieUI, JingJieUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }

  void RegisterEvent() override {
    using Actor = IActorLogicEvent_Event;
    AddUIEvent<&JingJieUI::Mark>(Actor::OnMainPlayerBagDataChange);
    // This event brings two numbers, so it needs a handler of its own, which drops them and marks
    // the window like the others.
    AddUIEvent<&JingJieUI::OnGold>(Actor::OnMainPlayerGoldChange);
    AddUIEvent<&JingJieUI::Mark>(Actor::UpdateTalentData);
    AddUIEvent<&JingJieUI::Mark>(IJingJieUI_Event::OnDanYaoDataChange);
    AddUIEvent<&JingJieUI::Mark>(IJingJieUI_Event::UpdateJingJieData);
    AddUIEvent<&JingJieUI::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
    AddUIEvent<&JingJieUI::OnJumpMainShop>(IShopLogicEvent_Event::JumpMainShop);
  }
  void OnCreate() override {
    SetFit(m_rectContainer, true);
    using enum ResDef::CurrencyType;
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency)
        ->SetShowType(CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND);
    m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageRoot, this);
    // Set before AddPages, which may switch to a first page at once; the info button's rule is
    // then already in place.
    m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&JingJieUI::OnSwitchAction>(this));
    AddPages();
  }
  void OnUpdate() override {
    // Reads the mark and clears it in one step. However many events came since the last update,
    // the red marks are worked out once, and without an event not at all.
    if (!std::exchange(m_isStale, false)) return;
    m_pages->SetTabRedNode(static_cast<int32_t>(JingJieUIPageType::Talent),
                           TalentMgr::Instance().CheckTalentRedNote());
    m_pages->SetTabRedNode(static_cast<int32_t>(JingJieUIPageType::Awake), CanAwaken());
  }
  // The page that is wanted; a closed one tells why.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    // No number means None, which CanOpen refuses, so the page chosen in OnCreate stays. The
    // numbers 1 and 2 are refused as well, without a tip.
    const auto page = static_cast<JingJieUIPageType>(numbers.empty() ? 0 : numbers[0]);
    // A page can be allowed before its tab is there, for instance when talents have no row in the
    // function table; hence the second check.
    if (CanOpen(page, true) && m_pages->ContainsChildPage(static_cast<int32_t>(page))) {
      m_pages->SwichPage(static_cast<int32_t>(page));
    }
  }
  void OnClickCloseBtn() { Close(); }
  void OnClickInfoTipBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(20600002), G::R(20600001)); }

 private:
  static constexpr FuncType kTalent = FuncType::FUNC_TYPE_CHARACTER_TALENT;

  static bool CanOpen(JingJieUIPageType page, bool showTips) {
    if (page == JingJieUIPageType::Talent) return FuncOpenMgr::Instance().CheckFuncOpen(kTalent, showTips);
    if (page != JingJieUIPageType::Awake) return false;
    // One open awakening is enough. The function itself is asked only when there is none, so its
    // tip can appear only then.
    return !OpenAwakenings().empty() ||
           FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TALENT_AWAKE, showTips);
  }
  // Those that can be opened by now and aren't there yet.
  void AddPages() {
    const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(kTalent));
    // The tab's name comes from this row; without it there is no talent tab, while awakening
    // doesn't depend on it.
    if (row) AddPage<CharacterTalentUI>(JingJieUIPageType::Talent, row->FuncNameID);
    AddPage<AttrAwakeUI>(JingJieUIPageType::Awake, G::R(20360149));
    Mark();
  }
  template <class T>
  void AddPage(JingJieUIPageType page, const std::string& name) {
    const auto id = static_cast<int32_t>(page);
    // AddPages runs again at every change of the open functions, so a page that is already bound
    // is passed over. A closed one is skipped without a tip, because the player didn't ask for it.
    if (m_pages->ContainsChildPage(id) || !CanOpen(page, false)) return;
    m_pages->BindChildPage<T>(id, name);
    m_pages->CreateSingleTab<SwitchTabItem>(id, m_itemTab);
    // Only the first page to be added is switched to. If talents are there and awakening opens
    // later, a tab appears but the player stays where he is.
    if (!std::exchange(m_hasPage, true)) m_pages->SwichPage(id);
  }
  void OnFuncOpen(Ref<FuncOpenTypeList>) { AddPages(); }
  // Talents and awakening tell their rules themselves.
  void OnSwitchAction(int32_t, int32_t page) {
    // Shown for numbers below 3, hidden for Talent (3) and Awake (4).
    m_btnInfoTip->SetActive(page < static_cast<int32_t>(JingJieUIPageType::Talent));
  }
  // Cheap enough for any event: the work waits for OnUpdate.
  void Mark() { m_isStale = true; }
  void OnGold(uint32_t, uint32_t) { Mark(); }
  void OnJumpMainShop(ShopSubPageType, int32_t) { Close(); }

  Ref<SwitchPageMgr> m_pages;
  bool m_hasPage = false;
  bool m_isStale = false;
};

// The same two checks that light the tabs in OnUpdate. A new page with a red mark has to be added
// in both places, or the entrance and the tabs disagree.
static bool CanGrow() { return CanAwaken() || TalentMgr::Instance().CheckTalentRedNote(); }

void InGame_realm() {
  using Actor = IActorLogicEvent_Event;
  RegisterWindows<JingJieUI, TalentLevelUpTipsUI, TalentAttributeInfoUI, AwakeGobalAttrUI>();
  // The events after the check should cover whatever it depends on. They are named apart from
  // those in RegisterEvent, since the red point is there without the window too.
  AddRedPoint(FuncType::FUNC_TYPE_JINGJIE, &CanGrow, Actor::UpdateTalentData, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerCurrencyChange, Actor::OnMainPlayerLevelChange,
              IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
