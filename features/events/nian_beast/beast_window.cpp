#include "features/events/nian_beast/beast_window.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "proto/spring_nien.h"
#include "ui/confirm/draw_cost.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/style/house.h"
#include "ui/tabs/time_left.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using enum ResDef::SpringNienParam;

namespace {
CelebrationDataMgr& Beast() { return CelebrationDataMgr::Instance(); }
Ref<net::CSNotifySpringNienConfig> Cfg() { return Beast().SpringNienConfig; }
ResDef::ActivityType Activity() { return static_cast<ResDef::ActivityType>(Cfg()->ActType); }

std::string DamageOf(const net::CSPlayerRankData& player) {
  return Format("{0}", player.SpecParamCnt > 0 ? player.SpecParam[0] : 0);
}
}  // namespace

void NianBeastUI::BindMemberProperty() {
  UISys::Mgr().SetPaid(m_btnLaunch->GetNode(), true);
  m_podium = CreateWidget<RankTopThreeInfoWidget>(m_itemPodium);
  m_podium->ValueOf = &DamageOf;
  m_podium->Tips = {.Own = texts::kThatIsYou};
  m_podium->CloseLikes();
  m_titleWidget = CreateWidget<CommTitleWidget>(m_itemTitle);
}
void NianBeastUI::RegisterEvent() {
  AddUIEvent<&NianBeastUI::OnSpringNianShotRes>(ICelebrationUI_Event::OnSpringNianShotRes);
  AddUIEvent<&NianBeastUI::Init>(ICelebrationUI_Event::UpdateNianBeastCfg);
  AddUIEvent<&NianBeastUI::OnRankDataChange>(IPlayerRankUI_Event::OnPlayerRankChanged);
  AddUIEvent<&NianBeastUI::RefreshUI>(ICommUI_Event::OnActivityOpenChg);
}
void NianBeastUI::OnCreate() {
  constexpr uint32_t kFireworks = 224, kLanterns = 225;
  SetFit(m_rectContent, true, 0, true);
  m_topCurrencyBar = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  m_topCurrencyBar->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  m_toggleSkipAnim->SetIsOnSilently(SavedSetting(SystemSaveData::SkipNianAnim) > 0);
  CreateUIEffect(kFireworks, m_tfFireWork);
  CreateUIEffect(kLanterns, m_tfFireWork);
  m_podium->RefreshData(kBeastRanking, true, false, true, true);
  Init();
}

void NianBeastUI::Init() {
  m_isFirstOpen = true;
  RefreshUI();
}

void NianBeastUI::RefreshUI() {
  if (!Cfg()) return;
  if (TellIfGone(Activity())) return Close();
  if (Cfg()->UseItemID >= 1) m_topCurrencyBar->SetShowItemType(std::array{Cfg()->UseItemID});
  const uint32_t title = Beast().GetSpringNienFuncValue(SPRING_NIEN_PARAM_TITLE_ID);
  m_goTitle->SetActive(title != 0);
  m_titleWidget->Init(title, false, true);
  ShowTimeLeft(m_textTimeLeft, Activity(), texts::kTimeLeft, texts::kActivityIsOver);
  ShowModel(m_nianUISpine, CelebrationDataMgr::kBeast, m_tfNianModel);
  ShowModel(m_paoTaiUISpine, CelebrationDataMgr::kCannon, m_tfPaoTai);
  ShowModel(m_lampUISpine, CelebrationDataMgr::kLamp, m_tfPreIcon);
  m_textOneCost->SetText(Format("{0}", Beast().GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_TIME_COST_ITEM_CNT)));
  m_textTenCost->SetText(
      Format("{0}", Beast().GetSpringNienFuncValue(SPRING_NIEN_PARAM_FIVE_TIMES_COST_ITEM_CNT)));
  SelectShots(m_isOneDraw);
  RefreshPhase();
  ReqRankData();
}

// The beast comes and goes while the player looks.
void NianBeastUI::OnUpdate() {
  if (TimeUtil::GetServerSeconds() >= m_nextPhaseAt) RefreshUI();
}
void NianBeastUI::RefreshPhase() {
  constexpr int32_t kComesIn = 21108016;
  using enum NianBeastActivityType;
  const int64_t now = TimeUtil::GetServerSeconds();
  const auto entry = ActivityDataMgr::Instance().GetActivityEntry(Activity());
  const int64_t end = entry ? entry->EndTime : 0;
  m_curActivityType = BeastPhase(*Cfg(), end, now);
  m_nextPhaseAt = INT64_MAX;
  for (const int64_t change : {int64_t{Cfg()->BeginTime} + 1, int64_t{Cfg()->EndTime}, end}) {
    if (change > now) m_nextPhaseAt = std::min(m_nextPhaseAt, change);
  }

  m_goOpenState->SetActive(m_curActivityType == Open);
  m_goTotalDamage->SetActive(m_curActivityType == Open);
  m_goNoOpenState->SetActive(m_curActivityType != Open);
  m_goPreTips->SetActive(m_curActivityType == Wait);
  m_goCloseTips->SetActive(m_curActivityType == End);
  if (m_curActivityType == End) m_textTimeLeft->SetText(G::R(texts::kActivityIsOver));
  const bool isComing = m_curActivityType == Wait && now <= Cfg()->BeginTime;
  Countdown::Show(m_textWaitTime, isComing ? static_cast<uint32_t>(Cfg()->BeginTime) : 0, [](int32_t seconds) {
    return seconds > 0 ? G::R(kComesIn, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayHourMinType, " : "))
                       : "";
  });
}

void NianBeastUI::ShowModel(Handle<UISpineWidget>& model, CelebrationDataMgr::Model which, Handle<Node> parent) {
  const auto entry = Beast().GetSpringNienResrcCfgEntry(which);
  const std::string path = entry ? entry->ResrcPath : "";
  if (!model || !model->ComparePathStr(path)) {
    if (model) model->Destroy();
    model = path.empty() ? nullptr : CreateWidgetByResPath<UISpineWidget>(path, parent);
    if (!model) return;
    model->SetPathStr(path);
    model->SetSpineAnimation("idle", true);
  }
  model->ChangeSpineScale(entry->ModeSize);
  model->ChangeSpineLocalPos(0, static_cast<float>(entry->YPos), 0);
}

// --- who hits hardest

// While the beast is there, the ranking is asked for only once: the player's own shots tell him enough.
void NianBeastUI::ReqRankData() {
  const bool isFirst = std::exchange(m_isFirstOpen, false);
  if (isFirst || m_curActivityType != NianBeastActivityType::Open) AskForRanking(kBeastRanking, true);
}
void NianBeastUI::OnRankDataChange() {
  constexpr int32_t kWithoutPlace = 21108017;
  const auto ranking = GetRanking(kBeastRanking);
  if (!ranking) return;
  m_textSelfRank->SetText(ranking->SelfRanking < 1 ? G::R(kWithoutPlace) : Format("{0}", ranking->SelfRanking));
  m_textTotalDamage->SetText(DamageOf(*ranking->Self));
  m_textSelfDamage->SetText(DamageOf(*ranking->Self));
}

// --- shots

void NianBeastUI::SelectShots(bool isOne) {
  constexpr int32_t kSelected = 21110006, kOther = 21110007;
  m_isOneDraw = isOne;
  const auto show = [](Handle<Button> button, Handle<Text> cost, bool isSelected) {
    UISpriteHelper::SetSprite(button->GetNode()->Get<Image>(), isSelected ? "nslx_tab_pre" : "nslx_tab_nor");
    cost->Tint = ReadColor(G::R(isSelected ? kSelected : kOther));
  };
  show(m_btnOne, m_textOneCost, isOne);
  show(m_btnTenCost, m_textTenCost, !isOne);
}

void NianBeastUI::OnClickLaunchBtn() {
  constexpr uint32_t kShots = 10;
  if (!Cfg()) return;
  const auto param = [](ResDef::SpringNienParam id) { return Beast().GetSpringNienFuncValue(id); };
  const auto item = static_cast<uint32_t>(Cfg()->UseItemID);
  const auto needed = static_cast<int32_t>(
      param(m_isOneDraw ? SPRING_NIEN_PARAM_ONCE_TIME_COST_ITEM_CNT : SPRING_NIEN_PARAM_FIVE_TIMES_COST_ITEM_CNT));
  const int32_t missing = needed - ActorHelper::GetItemCountByItemId(item);
  if (missing <= 0) return Shoot();
  if (param(SPRING_NIEN_PARAM_REPLENISH) == 0) return;
  const uint32_t each =
      m_isOneDraw ? param(SPRING_NIEN_PARAM_ONCE_DIAMOND) : param(SPRING_NIEN_PARAM_MORE_DIAMOND) / kShots;
  const auto currency = static_cast<ResDef::CurrencyType>(param(SPRING_NIEN_PARAM_REPLENISH_CURRENCY_TYPE));
  PayQuestion question =
      QuestionForMissing(item, missing, currency, static_cast<uint32_t>(missing) * each, !m_isOneDraw);
  question.SkipTag = "NianBeastUI.SpringNianShotReq";
  question.Activity = Activity();
  AskToPay(question, Delegate<void()>::Of<&NianBeastUI::Shoot>(this));
}
void NianBeastUI::Shoot() {
  CelebrationNetMgr::Instance().SpringNianShotReq(Cfg()->ActType, m_isOneDraw ? 1 : 10);
}

// ---

void NianBeastUI::OnClickRuleBtn() {
  constexpr int32_t kRules = 21105001;
  List<Odds> odds;
  if (Cfg()) {
    for (const auto& entry : Entries(Cfg()->AwardCfgList, Cfg()->AwardCfgCnt))
      odds.push_back({entry->BootyAwardList, entry->ShowRate});
  }
  ShowRules(kRules, OddsTab(odds));
}
void NianBeastUI::OnToggleSkipAnimChange(bool isOn) { SaveSetting(SystemSaveData::SkipNianAnim, isOn); }
