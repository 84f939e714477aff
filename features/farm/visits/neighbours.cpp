/*
 * Fills the windows that lead to other players' farms: friends, strangers with those who have
 * stolen, and friends who have asked for help. The pages hold little themselves; they draw from
 * HomeData and FriendMgr, send requests through HomeNetMgr and draw again when an event reports
 * new data. HomeNeighboursUI switches between its two pages and keeps strangers shut until
 * stealing is open. Requests for neighbours need care, since asking for new ones can cost the
 * player money.
 */
#include "features/farm/visits/neighbours.h"

#include <algorithm>
#include <utility>

#include "config/rows/function.h"
#include "config/rows/param.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/IFriendUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_work.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/friends/friend_cfg_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_state.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using PageType = HomeNeighboursUIPageType;

namespace {
constexpr int32_t kFriends = static_cast<int32_t>(PageType::Friend),
                  kStrangers = static_cast<int32_t>(PageType::Stranger);
constexpr int32_t kRefreshIn = 21150152, kRefresh = 21150153, kHelpGiven = 21108055;

HomeNetMgr& Ask() { return HomeNetMgr::Instance(); }
// With showTip the refusal is explained to the player, as when he picks the tab; the page itself
// checks quietly.
bool CanSteal(bool showTip) {
  return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_HOME_VEGETEAL, showTip);
}
std::string HelpGiven() {
  return G::R(kHelpGiven, HomeData().TodaySelfHelpedManureCnt, HomeDataMgr::DailyCanHelpAllFriendMaxCnt);
}

// Friends with a farm: those whom the player can help come first, then the greatest farms.
ContactList FriendsWithFarms() {
  // Pairs compare their first part first, so help outweighs any level: {true, 1} beats {false, 9},
  // which beats {false, 2}.
  struct Entry {
    std::pair<bool, int32_t> Worth;
    Ref<ContactsData> Friend;
  };
  std::vector<Entry> entries;
  for (const auto& each : FriendMgr::Instance().GetFriendListData()) {
    const uint64_t role = each->roleId();
    const auto farm = HomeData().GetRolePublicFarmData(role);
    // A friend without public farm data has nothing to visit and is left out.
    if (farm) entries.push_back({{HomeData().CheckCanOneKeyAssistFriend(role), farm->BaseData->FarmLevel}, each});
  }
  // Stable, so friends of equal worth keep the order of the friend list and do not jump about on a
  // refresh.
  std::ranges::stable_sort(entries, std::greater(), &Entry::Worth);
  ContactList friends;
  for (const Entry& entry : entries) friends.push_back(entry.Friend);
  return friends;
}
}  // namespace

// --- friends

void HomeFriendPage::BindMemberProperty() {
  m_friends = CreateWidget<UILoopListViewWidget<FarmPlayerRow>>(m_scrollFriendList->GetNode());
}
void HomeFriendPage::RegisterEvent() {
  // The list joins friend data with farm data, so a change on either side draws it again.
  RefreshOn<&HomeFriendPage::RefreshPage>(IFriendUI_Event::UpdateFriendData, IFriendUI_Event::UpdateFriendHelpData,
                                          IHomeUI_Event::OnHomeFriendDataChange,
                                          IHomeUI_Event::OnHomeFarmFriendDataChange);
}

// Without friends to show, the tip takes the place of the list and of the buttons. The numbers
// below are set in both cases.
void HomeFriendPage::RefreshPage() {
  constexpr int32_t kFriendCount = 20160024, kHelpReceived = 21108054;
  const ContactList friends = FriendsWithFarms();
  m_goNoListTips->SetActive(friends.empty());
  m_scrollFriendList->SetActive(!friends.empty());
  m_goBtnNode->SetActive(!friends.empty());
  m_friends->ShowAll(friends, &FarmPlayerRow::ShowFriend);
  RefreshLeftCD();
  m_textFriendNum->SetText(G::R(kFriendCount, friends.Count(), FriendCfgMgr::Instance().GetFriendMaxLimitCnt()));
  m_textByAssistNum->SetText(G::R(kHelpReceived, HomeData().CurByAssistCnt, HomeDataMgr::ByAssistMaxCnt));
  m_textAssistNum->SetText(HelpGiven());
}
void HomeFriendPage::RefreshLeftCD() {
  // The countdown wants the moment it ends, not the time left: 12 seconds left at 1,000,000 give
  // 1,000,012. At zero the button loses its grey look and gets its plain label back.
  const int32_t until = TimeUtil::GetServerSeconds() + HomeData().GetRefreshFriendDataCDTime();
  Countdown::Show(m_textRefreshCD, static_cast<uint32_t>(until), [this](int32_t left) {
    UICommonCfg::SetBtnGrayFormat(m_btnRefresh->GetNode(), left > 0);
    return left > 0 ? G::R(kRefreshIn, left) : G::R(kRefresh);
  });
}
void HomeFriendPage::OnClickRefreshBtn() {
  // Role 0 names no single friend; the request is for the friends' farms as a whole.
  if (HomeData().CheckCanReqRefreshFriendData(true)) Ask().HomeFarmGetRolePubDataReq(0);
}
void HomeFriendPage::OnClickOneKeyAssistReqBtn() {
  if (HomeData().CheckCanReqOnekeyReqFriendHelp(true)) Ask().SendOneKeyInviteFriendHelpReq();
}

// --- neighbours

void HomeNeighboursGroup::ShowGroup(int32_t titleId, const List<FarmFriends::Farm>& neighbours) {
  // A group without neighbours vanishes together with its title.
  m_go->SetActive(!neighbours.empty());
  m_textTitle->SetText(G::R(titleId));
  ShowAll(m_rows, neighbours, m_tfContent, m_itemPlayer, &FarmPlayerRow::ShowNeighbour);
}

void HomeNeighboursPage::BindMemberProperty() {
  m_goodGroup = CreateWidget<HomeNeighboursGroup>(m_itemGoodGroup);
  m_badGroup = CreateWidget<HomeNeighboursGroup>(m_itemBadGroup);
}
void HomeNeighboursPage::RegisterEvent() {
  using E = IHomeUI_Event;
  // New neighbours redraw the whole page. The count, the cooldown and the player's money change
  // just the refresh button, so those events stop at RefreshPrice.
  AddUIEvent<&HomeNeighboursPage::RefreshPage>(E::OnGoodNeighboursDataChange);
  AddUIEvent<&HomeNeighboursPage::RefreshPage>(E::OnBadNeighboursDataChange);
  AddUIEvent<&HomeNeighboursPage::RefreshPrice>(E::OnTodayRefreshGoodNeighbourCntChange);
  AddUIEvent<&HomeNeighboursPage::RefreshPrice>(E::OnRefreshGoodNeighboursDataCDChange);
  AddMoneyEvent<&HomeNeighboursPage::RefreshPrice>();
  AddUIEvent<&HomeNeighboursPage::OnLineIsBack>(ICommLogicEvent_Event::OnRoleResumed);
  AddUIEvent<&HomeNeighboursPage::OnLineIsBack>(ICommLogicEvent_Event::OnRoleReconnected);
}
// The neighbours may have been lost with the line. Those who are shown already stay: how many the player has asked
// for today may have been lost, too, and new ones would cost him.
void HomeNeighboursPage::OnLineIsBack() {
  // A hidden page can wait, because OnPageShowed asks again when the player returns to it.
  if (!Visible()) return;
  const bool isEmpty = HomeData().GoodNeighboursList().empty();
  // An empty page starts over as if just opened, which may bring new neighbours if none were asked
  // for today. OnPageShowed ignores its arguments, so the page number merely fills them.
  isEmpty ? OnPageShowed(kStrangers, kStrangers) : Ask().SendRefreshGoodNeighboursDataReq(false, false);
}
// The first neighbours of a day are new ones.
void HomeNeighboursPage::OnPageShowed(int32_t, int32_t) {
  if (!CanSteal(false)) return;
  const bool isFirst = HomeData().TodayRefreshGoodNeighbourCnt == 0;
  // The first flag asks for new neighbours, false for the same ones again. The second sets this
  // automatic first request apart from a tap in AskForOthers, which sends true and false.
  Ask().SendRefreshGoodNeighboursDataReq(isFirst, isFirst);
  // Draws what is known already; the answer redraws the page through the data events.
  RefreshPage();
}

void HomeNeighboursPage::RefreshPage() {
  constexpr int32_t kGood = 21170055, kBad = 21170056, kStealsLeft = 21210133, kNoneLeft = 21210134;
  const auto &good = HomeData().GoodNeighboursList(), &bad = HomeData().BadNeighboursList();
  // An empty page has two faces: one when there are no neighbours, the other while they are still
  // missing. A single neighbour in either list hides both.
  const bool isEmpty = good.empty() && bad.empty(), isMissing = Ask().MissesNeighbours();
  m_goEmpty->SetActive(isEmpty && !isMissing);
  m_goMissing->SetActive(isEmpty && isMissing);
  m_goodGroup->ShowGroup(kGood, good);
  m_badGroup->ShowGroup(kBad, bad);
  RefreshPrice();
  const int32_t left = HomeData().GetTodayLeftCanStealCnt();
  m_textTotalNum->SetText(G::R(left > 0 ? kStealsLeft : kNoneLeft, left));
}

void HomeNeighboursPage::RefreshPrice() {
  constexpr int32_t kEnough = 21210131, kMissing = 21210132;
  const int32_t wait = HomeData().GetRefreshGoodNeighboursDataCDTime();
  // The price depends on how many refreshes came before, so the next one is looked up: after 0
  // today the first price, after 2 the third.
  const auto price = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(HomeDataMgr::RefreshGoodNeighbourPriceID,
                                                                     HomeData().TodayRefreshGoodNeighbourCnt + 1);
  const bool isFree = price && price->CurrencyNum == 0;
  // At most one of the three buttons shows. A wait hides the other two, and without a price row
  // neither the free nor the paid one appears.
  m_btnCD->SetActive(wait > 0);
  m_btnFree->SetActive(wait < 1 && isFree);
  const bool isPaid = wait < 1 && price && !isFree;
  m_btnCost->SetActive(isPaid);
  UISys::Mgr().SetPaid(m_btnCost->GetNode(), isPaid);  // the others stand at the same place
  if (wait > 0) {
    const auto until = static_cast<uint32_t>(TimeUtil::GetServerSeconds() + wait);
    return Countdown::Show(m_textRefreshCD, until, [this](int32_t left) {
      // When the wait is over the page must choose its button anew, or the cooldown would keep
      // standing there.
      if (left < 1) RefreshPrice();
      return G::R(kRefreshIn, left);
    });
  }
  // From here on the price exists, since isPaid includes that check.
  if (!isPaid) return;
  const auto currency = static_cast<ResDef::CurrencyType>(price->CurrencyType);
  const auto amount = static_cast<uint32_t>(price->CurrencyNum);
  UISpriteHelper::SetSprite(m_imgCostCurrency, UICommonCfg::GetCurrencyIconName(currency));
  m_textCostCurrency->SetText(
      G::R(ActorHelper::CheckCurrencyEnough(currency, amount, false) ? kEnough : kMissing, amount));
}

void HomeNeighboursPage::AskForOthers() {
  // All three buttons end here, even the one shown during the cooldown, so this check decides
  // whether a request goes out.
  if (HomeData().CheckCanReqRefreshGoodNeighboursData(true)) Ask().SendRefreshGoodNeighboursDataReq(true, false);
}
void HomeNeighboursPage::OnClickStealItemBtn() { GameEvent::Get<IHomeUI>().ShowHomeStealUseItemUI(); }

// --- their window

void HomeNeighboursUI::BindMemberProperty() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabNode, m_tfPageNode, this);
  // Set before the pages and tabs are made, so that OnSwitchPage hears of the first switch.
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&HomeNeighboursUI::OnSwitchPage>(this));
  m_pages->BindChildPage<HomeFriendPage>(kFriends, 21170057);
  m_pages->BindChildPage<HomeNeighboursPage>(kStrangers, 21170058);
  m_pages->CreatTab<SwitchTabItem>(kFriends, m_itemTab, false);
}
void HomeNeighboursUI::RegisterEvent() {
  AddUIEvent<&HomeNeighboursUI::RefreshStrangerRed>(IHomeUI_Event::OnHomeFarmDataChange);
}
void HomeNeighboursUI::OnCreate() { InitUI(PageType::Friend); }

void HomeNeighboursUI::InitUI(PageType page) {
  if (page != PageType::None) m_pages->SwichPage(static_cast<int32_t>(page));
  RefreshStrangerRed();
}
// Runs on each switch and may take it back. The title, the red mark and m_page change after the
// switch has been allowed.
void HomeNeighboursUI::OnSwitchPage(int32_t oldPage, int32_t newPage) {
  constexpr int32_t kFriendsTitle = 21170059, kStrangersTitle = 21170060;
  // This also ends the way back from a refused switch: m_page still holds friends, so
  // SwichPage(oldPage) comes in with that same page and stops here.
  if (newPage == m_page) return;
  if (newPage == kStrangers && !CanSteal(true)) return m_pages->SwichPage(oldPage);
  m_page = newPage;
  m_textTitle->SetText(G::R(newPage == kFriends ? kFriendsTitle : kStrangersTitle));
  // The exchange marks the red as viewed and returns the old value, so the event goes out on the
  // first view alone. The friends' page leaves the flag untouched.
  if (newPage == kFriends || std::exchange(HomeData().IsStealLeftCntRedViewed, true)) return;
  // The flag is set by now, so the tab and the listeners of the event see the new state.
  RefreshStrangerRed();
  GameEvent::Get<IHomeUI>().OnStealLeftCntRedViewed();
}
void HomeNeighboursUI::RefreshStrangerRed() {
  m_pages->SetTabRedNode(kStrangers, HomeData().CheckLeftStealCntRed());
}

// --- friends who ask for help

void HomeFriendHelpInvitationUI::BindMemberProperty() {
  m_friends = CreateWidget<UILoopListViewWidget<FarmPlayerRow>>(m_scrollFriendList->GetNode());
}
void HomeFriendHelpInvitationUI::RegisterEvent() {
  RefreshOn<&HomeFriendHelpInvitationUI::RefreshAll>(IFriendUI_Event::UpdateFriendData,
                                                     IFriendUI_Event::UpdateFriendHelpData,
                                                     IHomeUI_Event::OnHomeFarmFriendDataChange);
}
void HomeFriendHelpInvitationUI::OnCreate() {
  // Opening the window counts as having seen the invitations, so the new ones are cleared once the
  // list is drawn.
  RefreshAll();
  HomeData().ClearNewFriendHelpInvitationList();
}
void HomeFriendHelpInvitationUI::RefreshAll() {
  ContactList friends;
  for (uint64_t role : HomeData().GetAllValidHelpInvitationList()) {
    // An invitation from someone who is not among the friends is skipped. The rest keep the order
    // of the invitations, without the sorting of the friends' page.
    if (const auto each = FriendMgr::Instance().GetFriendData(role)) friends.push_back(each);
  }
  m_goNoListTips->SetActive(friends.empty());
  m_friends->ShowAll(friends, &FarmPlayerRow::ShowFriend);
  m_textAssistNum->SetText(HelpGiven());
}
