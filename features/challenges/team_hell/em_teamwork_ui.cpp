// The room for waves without an end: the captain pays a ticket, and how strong the two are beside each other
// changes what their score counts.
#include <algorithm>
#include <cmath>

#include "client/challenges/challenge_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/challenges/page/challenge_detail_item.h"
#include "features/challenges/team_hell/layer_page.h"
#include "features/challenges/team_room/room_player.h"
#include "features/challenges/team_room/teamwork_base_ui.h"
#include "game/data/common_net_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/em_teamwork_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "proto/shop.h"
#include "proto/team_room.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/item/booty_helper.h"
#include "ui/item/cost_item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void RegisterTeamRanks();

namespace {
using ResDef::CurrencyType;
using ResDef::FuncType;
constexpr int32_t kChallenge = 8;

const net::CSNotifyTeamHellData& Data() { return EmTeamworkDataMgr::Instance().Data(); }
Ptr<const ResDef::ChapterConfig> Chapter() {
  return Data().ChapterID != 0 ? LevelTables().GetChapterCfg(Data().ChapterID) : nullptr;
}
// The item that pays a battle; 0 until the server has told it.
uint32_t Ticket() {
  const auto limits = ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(FuncType::FUNC_TYPE_TEAM_HELL);
  return limits ? static_cast<uint32_t>(limits->UseItemID) : 0;
}
}  // namespace

struct EmTeamworkUI : Bound<EmTeamworkUI, EmTeamworkUIView, TeamworkBaseUI> {
  TeamPlayType OwnTeamPlayType() const override { return TeamPlayType::EmTeam; }
  TeamChapterInfo OnGetCurrentTeamChapterInfo() override {
    const auto chapter = Chapter();
    return {Data().ChapterID, chapter ? chapter->Difficult : 0};
  }
  int32_t FightPlan() const override { return 12; }
  List<Ref<IBattleStartCostParam>> GetBattleStartCostParams() override {
    List<Ref<IBattleStartCostParam>> costs;
    if (Ticket() != 0) costs.push_back(MakeRef<ItemBattleStartCostParam>(Ticket(), 1, true));
    if (const auto chapter = Chapter())
      costs.push_back(MakeRef<CurrencyBattleStartCostParam>(CurrencyType::CURRENCY_STMA, chapter->StartCostStma));
    return costs;
  }
  // Between two periods there is nothing to play.
  std::string WhyNoInvite() const override { return Chapter() ? "" : G::R(21001282); }
  bool CheckCostParamMeet() override { return Ticket() == 0 || ActorHelper::CheckItemEnough(Ticket(), 1, true); }

  void BindMemberProperty() override {
    TeamworkBaseUI::BindMemberProperty();
    m_floors = CreateWidget<EmLayerGroupPage>(m_itemTreeRoot);
    m_changes = CreateWidget<ChapterLimitAttrRateWidget>(m_itemAttrWidget);
    const auto function = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(ToInt(FuncType::FUNC_TYPE_TEAM_HELL));
    if (function) m_textTitle->SetText(function->FuncNameID);
    m_textCurrentTopTilie->SetText(G::R(21180021));
    m_textBtnTicket->SetText(G::R(21180022));
  }
  void RegisterEvent() override {
    TeamworkBaseUI::RegisterEvent();
    AddUIEvent<&EmTeamworkUI::OnData>(ITeamUI_Event::OnUpdateEmTeamworkData);
    AddUIEvent<&EmTeamworkUI::ShowTicket>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  }

  void OnRefreshUI() override {
    ShowTicket();
    m_changes->RefreshCurChapterAttrImpact(Data().ChapterID, false);
    m_tfAttrLimitNode->SetActive(m_changes->IsValid());
    Countdown::Show(m_textFinishTime, static_cast<uint32_t>(Data().NextChapterTime), [](int32_t left) {
      return G::R(21180023, TimeUtil::GetFormatTime(left, FormatTimeType::DayHourMinSecType, " : "));
    });
    m_textCurrentTop->SetText(std::to_string(Data().WeekMaxWave));
    m_floors->ShowReached(Data().FirstMaxWave);
    ShowStrength();
  }

  void OnClickRulesBtn() override {
    GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(21170066), G::R(21170067));
  }
  void OnClickTicketBtn() { CommonNetMgr::Instance().SendGetFreeChallengeTicketReq(kChallenge); }
  void OnClickCostItemBtn() {
    BootyHelper::CommonClickFunc(
        BootyHelper::GetBaseShowData(Ticket(), 0, ResDef::BootyItemType::BOOTY_ITEM_TYPE_GOODS));
  }
  void OnClickRankBtn() {
    GameEvent::Get<ITeamUI>().OnShowEmTeamRankUI(net::CSRankIDCommonList::RANKID_TEAM_HELL_DAILY, {});
  }
  void OnClickStoreBtn() {
    const CommQuickBuyParam shop{.ShopType = net::ShopType::SHOP_TYPE_NIGHTMARE,
                                 .CurrencyType = CurrencyType::CURRENCY_TEAM_HELL,
                                 .RuleTitile = G::R(21190023),
                                 .RuleContent = G::R(21190024)};
    GameEvent::Get<ICommUI>().ShowCommQuickBuyUIByParam(shop, false, true);
  }

 private:
  void OnData() {
    // Another period has another chapter. When two are in the room, the room itself says what they play.
    if (!Team().GetOther()) Team().OnEnterTeamRoom(OnGetCurrentTeamChapterInfo());
    RefreshUI();
  }
  void ShowTicket() {
    const bool isFree = EmTeamworkDataMgr::Instance().HasFreeTicket();
    m_textBtnTicket->SetActive(isFree);
    m_tfRedPoint->SetActive(isFree);
    m_goNextGetRoot->SetActive(!isFree);
    Countdown::Show(
        m_textNextGetTime, isFree ? 0 : static_cast<uint32_t>(Data().ResetFreeTicketTime),
        [](int32_t left) { return TimeUtil::GetFormatTime(left, FormatTimeType::DayToHourMinSecType, ":"); });
    if (const auto ticket = ItemConfigDataMgr::GetItemConfig(Ticket()))
      UISpriteHelper::SetSprite(m_imgIcon, ticket->IconName());
    m_textCostCnt->SetText(std::to_string(ActorHelper::GetItemCountByItemId(Ticket())));
  }
  // Two players can be compared only when the strength of both is known.
  void ShowStrength() {
    constexpr auto kCoins = CurrencyType::CURRENCY_TEAM_HELL;
    const TeamSys::Player self = Team().GetSelf(), other = Team().GetOther();
    const uint32_t mine = self ? self->RoleBaseData->FightVal : 0,
                   theirs = other ? other->RoleBaseData->FightVal : 0;
    const bool isKnown = mine != 0 && theirs != 0;
    m_textTips2->SetText("");
    if (isKnown) {
      const double ratio = static_cast<double>(std::max(mine, theirs)) / std::min(mine, theirs);
      m_textTips2->SetText(
          G::R(21170068, std::nearbyint(ratio * 100) / 100,
               TeamHellConfigMgr::Instance().GetScoreByFightValOffset(Team().TeamFightValOffset)));
    }
    for (Handle<TeamworkPlayerItem> player : Players()) player->ShowScore(isKnown && player->IsCaptain());
    const auto limit = PlayerExpConfigMgr::Instance().GetCurrencyLimit(kCoins);
    const bool isLimited = limit && CurPlayer();
    m_textTips1->SetText(isLimited ? G::R(21190004, CurPlayer()->GetCurDayAddMoneyVal(kCoins), limit->Num) : "");
  }

  Handle<EmLayerGroupPage> m_floors;
  Handle<ChapterLimitAttrRateWidget> m_changes;
};

class TeamHellController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&TeamHellController::ShowRoom>(ITeamUI_Event::ShowEmTeamworkUI, this);
    GameEvent::AddListener<&TeamHellController::OnJumpToUI>(ITeamUI_Event::JumpToUI, this);
  }

 private:
  void ShowRoom() { UISys::Mgr().ShowFullWindowAsync<EmTeamworkUI>(); }
  void OnJumpToUI(TeamPlayType curType, TeamPlayType jumpType) {
    if (curType == TeamPlayType::EmTeam) UISys::Mgr().CloseWindow<EmTeamworkUI>();
    if (jumpType == TeamPlayType::EmTeam) ShowRoom();
  }
};

// The strip of this mode's card on the tab of challenges.
struct TeamHellStrip : ChallengeDetailItem {
  void RegisterEvent() override { AddUIEvent<&TeamHellStrip::Refresh>(ITeamUI_Event::OnUpdateEmTeamworkData); }
  void Refresh() override { ShowText(G::R(21180021) + " " + std::to_string(Data().WeekMaxWave)); }
};

struct MainLvPageEmTeamTipsBtn : MainLevelPageBtnBase {
  void InitIcon(bool) override { UISpriteHelper::SetSprite(m_imgIcon, "main_btn_em", true); }
  void OnClick() override { Team().TryEnterTeamRoomByTeamPlayType(TeamPlayType::EmTeam); }
};

void InGame_team_hell() {
  RegisterWindows<EmTeamworkUI>();
  RegisterTeamRanks();
  AddController<TeamHellController>();
  AddChallengeStrip<TeamHellStrip>(FuncType::FUNC_TYPE_TEAM_HELL);
  AddMainButton<MainLvPageEmTeamTipsBtn>(FuncType::FUNC_TYPE_TEAM_HELL, {MainButtonPlace::Match, 20});
}
