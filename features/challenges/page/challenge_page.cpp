// The tab of challenges: each mode that the server offers has its card.
#include "client/challenges/challenge_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/function.h"
#include "features/challenges/page/challenge_detail_item.h"
#include "features/challenges/page/challenges.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/challenge_config_managers.h"
#include "game/team/em_teamwork_data_mgr.h"
#include "game/team/team_sys.h"
#include "game/text/text_config_mgr.h"
#include "proto/game_play_notify.h"
#include "ui/item/reward_list.h"
#include "ui/look/animation_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/house.h"

using ResDef::FuncType;

namespace {
// The text with the rules of a mode.
int32_t RulesOf(FuncType mode) {
  switch (mode) {
    case FuncType::FUNC_TYPE_REPLICA: return 20460003;
    case FuncType::FUNC_TYPE_WORLD_BOSS: return 20450001;
    case FuncType::FUNC_TYPE_TEAM_WORK: return 21000031;
    case FuncType::FUNC_TYPE_THREE_STAR: return 21050003;
    case FuncType::FUNC_TYPE_ELEMENT_TOWER: return 20742001;
    case FuncType::FUNC_TYPE_CROSS_WORLD_BOSS: return 21009050;
    case FuncType::FUNC_TYPE_PVP_DUEL: return 21141001;
    case FuncType::FUNC_TYPE_TEAM_HELL: return 21170067;
    default: return 0;
  }
}
// The red point of a mode's card. Modes for two light their buttons on the main screen for other reasons than the
// card.
FuncType PointOf(FuncType mode) {
  if (mode == FuncType::FUNC_TYPE_TEAM_HELL) return EmTeamworkDataMgr::kTicketPoint;
  return mode == FuncType::FUNC_TYPE_TEAM_WORK ? TeamSys::kPartnerPoint : mode;
}
}  // namespace

struct ChallengeItem : Bound<ChallengeItem, ChallengeItemView, UIWindowWidget> {
  void OnDestroy() override { ForgetPlace(); }
  void SetCfg(Ptr<const ResDef::ChallengeConfig> cfg) {
    const bool isOpen = FuncOpenMgr::Instance().CheckFuncOpen(FuncType(cfg->SysOpenID));
    if (m_cfg != cfg) ShowMode(cfg);
    m_goUnlock->SetActive(!isOpen);
    m_goRed->SetActive(isOpen);  // this node only makes room: the red points show and hide the dot itself
    for (const Handle<Image>& picture : {m_imgChallengeBg, m_imgTitle}) picture->SetGray(!isOpen);
    if (!isOpen) return;
    if (!m_strip) MakeStrip();
    if (m_strip) m_strip->Init(m_cfg);
  }

  void OnClickClickBtn() { GameEvent::Get<ICommUI>().OnShowChallenge(Mode()); }
  void OnClickRuleBtn() {
    if (const int32_t rules = RulesOf(Mode())) GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(rules));
  }

 private:
  FuncType Mode() const { return FuncType(m_cfg->SysOpenID); }

  // A function that opens flies to its card, as to the buttons of the main screen: this card is its place no
  // longer.
  void ForgetPlace() {
    FuncOpenMgr& functions = FuncOpenMgr::Instance();
    const auto mode = m_cfg ? static_cast<uint32_t>(m_cfg->SysOpenID) : 0;
    if (m_cfg && functions.GetTransform(mode) == m_imgTitle->GetNode()) functions.RemoveTransform(mode);
  }

  void ShowMode(Ptr<const ResDef::ChallengeConfig> cfg) {
    ForgetPlace();
    m_cfg = cfg;
    FuncOpenMgr::Instance().AddTransform(static_cast<uint32_t>(cfg->SysOpenID), m_imgTitle->GetNode());
    if (m_strip) m_strip->Destroy();
    m_strip = nullptr;
    UISpriteHelper::SetSprite(m_imgChallengeBg, cfg->Bg);
    UISpriteHelper::SetSprite(m_imgTitle, cfg->Title);
    m_textTitle->SetText(cfg->ChallengeName);
    const Handle<Node> title = m_textTitle->GetNode();
    VqUIUitl::SetQexOutlineColor(title, ReadColor(cfg->OutLineColor));
    VqUIUitl::SetGradientColor(title, ReadColor(cfg->GradientTop), ReadColor(cfg->GradientBottom));
    ShowRewards(*this, m_rewards, cfg->RewardBootyID, m_tfRewardNode, m_itemReward);
    ShowRedPoint(m_tfRedNode, PointOf(Mode()));
  }
  void MakeStrip() {
    if (const MakeChallengeStrip make = FindChallengeStrip(Mode())) m_strip = make(*this, m_itemChallengeDetail);
  }

  Ptr<const ResDef::ChallengeConfig> m_cfg;
  std::vector<Handle<RewardItem>> m_rewards;
  Handle<ChallengeDetailItem> m_strip;
};

struct ChallengePage : Bound<ChallengePage, ChallengePageView, MainPage> {
  void RegisterEvent() override {
    AddUIEvent<&ChallengePage::RefreshChallenge>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
    AddUIEvent<&ChallengePage::RefreshChallenge>(ICommUI_Event::OnActivityOpenChg);
    AddUIEvent<&ChallengePage::RefreshChallenge>(IBattleUI_Event::OnPlayerChallengeDataUpdate);
  }
  void OnVisible() override {
    RefreshChallenge();
    constexpr float kInterval = 0.1f, kSeconds = 0.2f;
    for (size_t i = 0; i < m_itemList.size(); ++i)
      m_rising.FadeAndScaleAnimation(m_itemList[i]->m_go, kInterval * static_cast<float>(i), kSeconds, 0, 1);
  }

 private:
  void RefreshChallenge() {
    const auto cards = ChallengeConfigMgr::Instance().GetChallengePageShowCfgList(
        ChallengeDataMgr::Instance().GetChallengeActSystemIds());
    ShowAll(m_itemList, cards, m_rectGroupRoot, m_itemChallenge, &ChallengeItem::SetCfg);
  }

  std::vector<Handle<ChallengeItem>> m_itemList;
  AnimationHelper m_rising;
};

void InGame_challenges() {
  AddMainPage<ChallengePage>(GameMainButton::BtnGamePlay);
  AddModeStrips();
  AddModeRedPoints();
}
