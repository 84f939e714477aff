// The window of the realm: a page for each way in which the player himself grows.
#include <algorithm>

#include "config/rows/player_level.h"
#include "config/rows/realm.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "features/role/realm/practice_pages.h"
#include "features/role/realm/realm_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/jing_jie_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

enum class JingJieUIPageType : int32_t { None, XiuLian, DanYao, Talent, Awake, Max };

using enum JingJieUIPageType;

static bool CanAwaken() {
  return std::ranges::any_of(OpenAwakenings(), [](const Awakening& line) { return AwakeRed(line.Function); });
}
static bool IsFuncOpen(FuncType function, bool showTips) {
  return FuncOpenMgr::Instance().CheckFuncOpen(function, showTips);
}
static const JingJieState& Realm() { return JingJieSysData().JingJieData; }

struct JingJieUI : Bound<JingJieUI, JingJieUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void OnClickInfoTipBtn();

 private:
  static bool CanOpen(JingJieUIPageType page, bool showTips);
  void AddPages();
  template <class T>
  void AddPage(JingJieUIPageType page, const std::string& name, std::string_view selected, std::string_view other);
  void OnSwitchAction(int32_t, int32_t page);
  void ShowFigure();
  void OnRealm();
  void OnPractice();
  void OnEat();
  void RefreshRed();
  void TellGain(uint32_t exp);

  Ref<SwitchPageMgr> m_pages;
  JingJieUIPageType m_page = None;
  Handle<UIActorWidget> m_figure;
  Handle<JingJieStateWidget> m_states;
  uint32_t m_lastLevel = 0, m_lastExp = 0;
  EffectRing m_effects;
  std::vector<Handle<JingJieAddValueTipItem>> m_tips;
  size_t m_nextTip = 0;
  Handle<GameTimer> m_eating;
};

void JingJieUI::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  RefreshOn<&JingJieUI::RefreshRed>(Actor::OnMainPlayerBagDataChange, Actor::UpdateTalentData,
                                    IJingJieUI_Event::OnDanYaoDataChange);
  RefreshOnMoney<&JingJieUI::RefreshRed>();
  AddUIEvent<&JingJieUI::OnRealm>(IJingJieUI_Event::UpdateJingJieData);
  AddUIEvent<&JingJieUI::OnPractice>(IJingJieUI_Event::OnJingJiePracticeSuccess);
  AddUIEvent<&JingJieUI::OnEat>(IJingJieUI_Event::OnEatDanYaoSuccess);
  AddUIEvent<&JingJieUI::AddPages>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
void JingJieUI::OnCreate() {
  using enum ResDef::CurrencyType;
  SetFit(m_rectContainer, true);
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency)
      ->SetShowType(CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND);
  m_figure = CreateWidgetByType<UIActorWidget>(m_tfModel);
  m_states = CreateWidget<JingJieStateWidget>(m_itemStates);
  m_lastLevel = Realm().Level;
  m_lastExp = Realm().Exp;
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageRoot, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&JingJieUI::OnSwitchAction>(this));
  AddPages();
}

// --- its pages

bool JingJieUI::CanOpen(JingJieUIPageType page, bool showTips) {
  switch (page) {
    case XiuLian: return IsFuncOpen(FuncType::FUNC_TYPE_JINGJIE, showTips);
    case DanYao: return IsFuncOpen(FuncType::FUNC_TYPE_DANYAO, showTips);
    case Talent: return IsFuncOpen(FuncType::FUNC_TYPE_CHARACTER_TALENT, showTips);
    case Awake: return !OpenAwakenings().empty() || IsFuncOpen(FuncType::FUNC_TYPE_TALENT_AWAKE, showTips);
    default: return false;
  }
}
// Adds the pages that can be opened by now and aren't there yet.
void JingJieUI::AddPages() {
  AddPage<JingJieXiuLianPage>(XiuLian, G::R(20590003), "role_icon_tp_2", "role_icon_tp_1");
  AddPage<JingJieDanYaoPage>(DanYao, G::R(20600003), "role_icon_sb_2", "role_icon_sb_1");
  const auto row =
      FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(FuncType::FUNC_TYPE_CHARACTER_TALENT));
  if (row) AddPage<CharacterTalentUI>(Talent, row->FuncNameID, row->FuncSelectIcon, row->FuncIcon);
  AddPage<AttrAwakeUI>(Awake, G::R(20360149), "role_icon_jx_pre", "role_icon_jx_nor");
  RefreshSoon<&JingJieUI::RefreshRed>();
}
template <class T>
void JingJieUI::AddPage(JingJieUIPageType page, const std::string& name, std::string_view selected,
                        std::string_view other) {
  const auto id = static_cast<int32_t>(page);
  if (m_pages->ContainsChildPage(id) || !CanOpen(page, false)) return;
  m_pages->BindChildPage<T>(id, name);
  m_pages->CreateSingleTab<SwitchTabItem>(id, m_itemTab);
  m_pages->SetTabIcon(id, selected, other);
  if (m_page == None) m_pages->SwichPage(id);
}

// `numbers`: the page. If it is closed, the player reads why.
void JingJieUI::OnAsked(const std::vector<int32_t>& numbers) {
  const auto page = static_cast<JingJieUIPageType>(numbers.empty() ? 0 : numbers[0]);
  if (CanOpen(page, true) && m_pages->ContainsChildPage(static_cast<int32_t>(page))) {
    m_pages->SwichPage(static_cast<int32_t>(page));
  }
}

// The pages of talents and awakening explain themselves, and need the whole height: the window's own parts hide.
void JingJieUI::OnSwitchAction(int32_t, int32_t page) {
  m_page = static_cast<JingJieUIPageType>(page);
  const bool hasStage = m_page == XiuLian || m_page == DanYao;
  m_btnInfoTip->SetActive(hasStage);
  m_goStage->SetActive(hasStage);
  m_tfEffects->SetActive(m_page == XiuLian);
  EndTimer(m_eating);
  if (hasStage) ShowFigure();
}
void JingJieUI::OnClickInfoTipBtn() {
  const bool isPractice = m_page == XiuLian;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(isPractice ? 20590002 : 20600002),
                                                    G::R(isPractice ? 20590001 : 20600001));
}

void JingJieUI::RefreshRed() {
  auto show = [this](JingJieUIPageType page, bool isRed) {
    m_pages->SetTabRedNode(static_cast<int32_t>(page), isRed);
  };
  show(XiuLian, JingJieSysData().CheckXiuLianRed());
  show(DanYao, DanYaoDataMgr::Instance().CheckCanEating());
  show(Talent, Talents().CheckTalentRedNote());
  show(Awake, CanAwaken());
}

// --- the stage

void JingJieUI::ShowFigure() {
  constexpr int32_t kStates = 5;
  if (m_page == DanYao) {
    m_states->Show(false);
    return ShowRealmFigure(*m_figure, FuncIdDef::JingJieNanDanYaoModelID, FuncIdDef::JingJieNvDanYaoModelID,
                           "idle");
  }
  m_states->RefreshWidget();
  ShowRealmFigure(*m_figure, FuncIdDef::JingJieNanPracticeModelID, FuncIdDef::JingJieNvPracticeModelID,
                  Format("state{0}", std::clamp<int32_t>(Realm().StateId, 1, kStates)));
}

// Shows the experience that practice has brought since the last notice, over several levels, too.
void JingJieUI::OnRealm() {
  RefreshSoon<&JingJieUI::RefreshRed>();
  int64_t gain = int64_t{Realm().Exp} - m_lastExp;
  for (uint32_t level = m_lastLevel; level < Realm().Level; ++level) {
    auto row = JingJieTables().GetExpConfigByLevel(level);
    gain += row ? row->UpNeed : 0;
  }
  const bool isHigher = Realm().Level >= m_lastLevel;
  m_lastLevel = Realm().Level;
  m_lastExp = Realm().Exp;
  if (isHigher && gain > 0) TellGain(static_cast<uint32_t>(gain));
  if (m_page == XiuLian) ShowFigure();
}
void JingJieUI::TellGain(uint32_t exp) {
  constexpr int32_t kAtOnce = 8;
  if (m_page != XiuLian) return;
  if (m_tips.empty()) AdjustIconNum(m_tips, kAtOnce, m_tfTips, m_itemTip);
  m_tips[m_nextTip]->Rise(exp, m_tfTips->Size());
  m_nextTip = (m_nextTip + 1) % m_tips.size();
}

void JingJieUI::OnPractice() {
  constexpr uint32_t kGlow = 183;
  constexpr int32_t kSound = 254;
  Upcall<IUiUpcalls>().PlaySound(kSound);
  m_effects.Play(kGlow, m_tfEffects);
}
void JingJieUI::OnEat() {
  constexpr int32_t kSound = 260;
  Upcall<IUiUpcalls>().PlaySound(kSound);
  if (m_page != DanYao) return;
  m_figure->PlayAnimation("idle2", true);
  EndTimer(m_eating);
  m_eating = After<&JingJieUI::ShowFigure>(
      "JingJieEatDanYaoAnim", ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::JingJieBreakAnimTime));
}

// --- what the game learns

struct JingJieUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&JingJieUIController::OnThrough>(IJingJieUI_Event::ThroughCoupleBack, this);
  }
  void OnThrough(bool isSuccess) {
    if (isSuccess) return JingJieBreakSuccessUI::Celebrate([](JingJieBreakSuccessUI& window) { window.Init(); });
    if (Realm().ThroughCfg) ShowTip(Realm().ThroughCfg->TupoFailDesc);
  }
};

static bool CanGrow() {
  return CanAwaken() || Talents().CheckTalentRedNote() || JingJieSysData().CheckXiuLianRed() ||
         DanYaoDataMgr::Instance().CheckCanEating();
}

void InGame_realm() {
  using Actor = IActorLogicEvent_Event;
  RegisterWindows<JingJieUI, JingJieBreakSuccessUI, TalentLevelUpTipsUI, TalentAttributeInfoUI,
                  AwakeGobalAttrUI>();
  AddController<JingJieUIController>();
  AddRedPoint(FuncType::FUNC_TYPE_JINGJIE, &CanGrow, Actor::UpdateTalentData, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerCurrencyChange, Actor::OnPlayerOtherCurrencyChange,
              Actor::OnMainPlayerLevelChange, IJingJieUI_Event::UpdateJingJieData,
              IJingJieUI_Event::OnDanYaoDataChange, IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
