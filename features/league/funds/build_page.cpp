// Donations: each kind gives the league something and the donor a reward. What a day brings opens boxes for all.
#include "config/rows/goods.h"
#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "engine/ui/camera.h"
#include "features/league/funds/league_funds.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_helper.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "ui/item/reward_list.h"
#include "ui/look/price_look.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/reward/box_windows.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;
using ResDef::LeagueBuildConfig;
using ResDef::LeagueParamType;

namespace {
// A CostType of 1 is paid with a currency, any other value with goods. CostOf, IconOfCost and the
// check at the tap all rely on this, so a further kind of cost must be added in each of them.
bool CostsMoney(const LeagueBuildConfig& donation) { return donation.CostType == 1; }
int32_t CostOf(const LeagueBuildConfig& donation) {
  return CostsMoney(donation) ? static_cast<int32_t>(donation.CostCurrencyCnt) : donation.CostItemCnt;
}
// Gives an empty name if the tables have no row for the currency or the goods.
std::string IconOfCost(const LeagueBuildConfig& donation) {
  ItemConfigMgr& items = ItemTables();
  if (CostsMoney(donation)) {
    const auto money = items.GetCurrencyTypeCfg(static_cast<uint32_t>(donation.CostCurrency));
    return money ? money->Icon : "";
  }
  const auto item = items.GetGoodsConfig(donation.CostItemID);
  return item ? item->IconName_Man : "";
}
}  // namespace

void LeagueBuildDonateItem::Refresh(const Ptr<const LeagueBuildConfig>& donation) {
  // Must come before m_entry is replaced, because ShowLook compares the new donation with the
  // former one to decide whether the effect can stay.
  ShowLook(*donation);
  m_entry = donation;
  const int32_t cost = CostOf(*donation), left = LeagueData().DonationsLeft(*donation);
  m_textName->SetText(donation->BuildName);
  m_textProgress->SetText(G::R(21150072, donation->GetBuildProgress));
  m_textContribute->SetText(donation->GetBuildProgress > 0 ? G::R(21210147, donation->GetBuildProgress) : "");
  m_textRemainCnt->SetText(G::R(21150071, left));
  // The icon of the cost belongs to a number, so it is hidden when the donation is free or none is
  // left today.
  m_imgCostItem->SetActive(cost > 0 && left > 0);
  if (cost > 0) UISpriteHelper::SetSprite(m_imgCostItem, IconOfCost(*donation));
  const bool canPay = LeagueData().CheckBuildCurrencyEnough(*donation);
  // Three cases: with none left a fixed text shows whatever the cost is, a cost of 0 has its own
  // text, and otherwise the number shows. A cost of 50 reads "50" with 2 left, but not with 0
  // left.
  const std::string price = cost == 0 ? G::R(21150070) : std::to_string(cost);
  m_textPrice->SetText(left > 0 ? price : G::R(21001239));
  // With none left the text is no longer a price, so it must not look like one the player can't
  // pay.
  ShowPayable(*m_textPrice, canPay || left == 0);
  // Moves the price 18 aside to make room for the icon, under the same condition that shows the
  // icon above.
  m_textPrice->GetNode()->GetRect()->Anchored.x = cost > 0 && left > 0 ? 18 : 0;
  UISpriteHelper::SetSprite(m_btnBuild->GetNode()->Get<Image>(), cost == 0 ? "btn_green" : "btn_blue");
  UISpriteHelper::SetGray(m_btnBuild->GetNode(), left == 0);
  UISys::Mgr().SetPaid(m_btnBuild->GetNode(), cost != 0);
  m_tfBuildRed->SetActive(left > 0 && canPay);
  ShowGains(*donation);
}

// Shows the background and the effect of the donation, if it has its own.
void LeagueBuildDonateItem::ShowLook(const LeagueBuildConfig& donation) {
  UISpriteHelper::SetSprite(m_imgIcon, donation.BuildIcon);
  m_imgBg->SetActive(!donation.BuildBK.empty());
  UISpriteHelper::SetSprite(m_imgBg, donation.BuildBK);
  // A refresh with the same effect leaves it running instead of starting it again. On the first
  // call m_entry is null, so the effect is created.
  if (m_entry && m_entry->EffID == donation.EffID) return;
  DestroyUIEffect(m_effGo);
  m_effGo = donation.EffID > 0 ? CreateUIEffect(static_cast<uint32_t>(donation.EffID), m_tfEffRoot) : nullptr;
}

// What the donation earns for the league comes first.
void LeagueBuildDonateItem::ShowGains(const LeagueBuildConfig& donation) {
  // The item type for the two league gains; the booty rows further down bring their own.
  constexpr int32_t kGoods = 1;
  auto all = MakeRef<net::CSBootyAwardList>();
  const auto param = [](LeagueParamType id) { return static_cast<int32_t>(LeagueTables().GetFuncParam(id)); };
  // What the league gains is shown as goods too, with item ids from the league's parameters, so
  // that it fits into one list with the booty. The order of the Add calls is the order of the
  // list.
  ItemHelper::Add(*all, kGoods, param(LeagueParamType::LEAGUE_BUILD_EXP_ITEMID), donation.GetLeagueExp);
  ItemHelper::Add(*all, kGoods, param(LeagueParamType::LEAGUE_BUILD_GONGXIAN_ITEMID), donation.GetLeagueCtb);
  for (const auto& row :
       BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(donation.BootyID)))
    ItemHelper::Add(*all, row->ItemType, row->ItemID, row->ItemCnt);
  ShowRewards(*this, m_rewards, *all, m_tfRewardList, m_itemReward);
}

void LeagueBuildDonateItem::RegisterEvent() {
  AddUIEvent<&LeagueBuildDonateItem::FinishBuildCall>(ILeagueUI_Event::LeagueBuildFinish);
}
// After this donation the lobby lets something fly from here to the league's progress.
void LeagueBuildDonateItem::FinishBuildCall(int32_t buildId) {
  // The target lies outside this item and may be missing; then nothing flies.
  const Handle<Node> target = LeagueData().FlyTo;
  // The event reaches each donation in the list, so the id picks out the one that was made.
  if (m_entry && static_cast<int32_t>(m_entry->BuildID) == buildId && target)
    GameEvent::Get<ILeagueUI>().LeagueFlyTo(m_imgIcon->GetNode()->WorldPosition(), target->WorldPosition());
}
void LeagueBuildDonateItem::OnClickBuildBtn() {
  if (LeagueData().DonationsLeft(*m_entry) == 0) return ShowTip(21150073);
  // Money and goods are checked by different functions, and the request goes out only if the one
  // that applies agrees.
  const bool canPay =
      CostsMoney(*m_entry)
          ? ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(m_entry->CostCurrency),
                                             m_entry->CostCurrencyCnt, true)
          : ActorHelper::CheckItemEnough(m_entry->CostItemID, static_cast<uint32_t>(m_entry->CostItemCnt), true);
  // Nothing is counted down here; the numbers change when the events that RefreshPage listens to
  // arrive.
  if (canPay) LeagueNetMgr::Instance().LeagueBuildReq(m_entry->BuildID);
}

void LeagueBuildPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<LeagueBuildDonateItem>>(m_scrollDonate->GetNode());
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&LeagueBuildPage::OpenBox>(this);
}
void LeagueBuildPage::RegisterEvent() {
  using L = ILeagueUI_Event;
  using A = IActorLogicEvent_Event;
  // The items show what is left and whether the player can pay, so changes of the league, the bag
  // and the money all have to redraw the page. Without the bag event, donations paid with goods
  // would keep an old look.
  RefreshOn<&LeagueBuildPage::RefreshPage>(L::OnLeagueRoleDataUpdate, L::OnLeagueBaseDataUpdate,
                                           L::NotifyLeagueData, A::OnMainPlayerBagDataChange);
  RefreshOnMoney<&LeagueBuildPage::RefreshPage>();
  AddUIEvent<&LeagueBuildPage::ShowBoxTips>(L::ShowLeagueBuildBoxTips);
}
void LeagueBuildPage::ShowBoxTips(Ptr<const ResDef::LeagueBuildRewardConfig> row, Handle<Node> box) {
  constexpr float kAbove = 60;
  // Both come with the event and may be empty; the window needs the row for its reward and the box
  // for its position.
  if (!row || !box) return;
  UISys::Mgr().ShowWindowAsync<CommonBoxInfoUI>(
      [&](auto window) { window->SetValue(row->BootyID, kAbove, LocalToScreen(*box, {})); });
}
void LeagueBuildPage::RefreshPage() {
  m_list->ShowAll(LeagueTables().GetAllDonateCfgs(), &LeagueBuildDonateItem::Refresh);
  m_textCurProgress->SetText(std::to_string(LeagueData().GetBuildProgress()));
  std::vector<BoxBar::Box> boxes;
  // The boxes must be pushed in the order of the config rows and without leaving any out, since
  // OpenBox uses the place to find the row again.
  for (const auto& row : LeagueTables().GetAllDonateRewardCfgs()) {
    const auto progress = static_cast<int32_t>(row->Progress);
    const BoxBar::State state =
        BoxBar::StateOf(LeagueData().CheckProgressCanRecv(progress), LeagueData().CheckProgressHaveRecv(progress));
    boxes.push_back({.Needed = progress, .Is = state, .RewardId = row->BootyID});
  }
  m_boxes->Show(LeagueData().GetBuildProgress(), std::move(boxes));
}
// The boxes are only for members who have given something today.
void LeagueBuildPage::OpenBox(int32_t place) {
  if (!LeagueData().CheckHaveBuilded()) return ShowTip(21150069);
  // The place came from the bar and is only an index here; the server is asked by the progress the
  // box needs.
  LeagueNetMgr::Instance().LeagueBuildRewardReq(
      LeagueTables().GetAllDonateRewardCfgs()[static_cast<size_t>(place)]->Progress);
}
