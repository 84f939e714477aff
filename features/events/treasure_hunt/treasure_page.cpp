#include <algorithm>
#include <cmath>

#include "base/format.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "engine/ui/camera.h"
#include "engine/ui/containers.h"
#include "features/events/treasure_hunt/choice_window.h"
#include "features/events/treasure_hunt/pages.h"
#include "game/event/ICatacombsTreasureUI.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/grotto.h"
#include "proto/item.h"
#include "ui/confirm/draw_cost.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/reward/box_windows.h"
#include "ui/reward/show_prizes.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"

using Data = CatacombsTreasureDataMgr;
using Pool = Data::Pool;

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_GROTTO_ACT;
constexpr int32_t kChooseFirst = 21150019;

void Add(net::CSBootyAwardList& awards, const net::CSBootyAwardItem& award) {
  Ref<net::CSBootyAwardItem> place = awards.AwardItem[static_cast<size_t>(awards.AwardItemCnt++)];
  award.CopyTo(place);
}
Ref<net::CSBootyAwardList> PartOf(const net::CSBootyAwardList& awards, int32_t from, int32_t to) {
  auto part = MakeRef<net::CSBootyAwardList>();
  for (int32_t i = from; i < to; ++i) Add(*part, *awards.AwardItem[static_cast<size_t>(i)]);
  return part;
}
}  // namespace

void ChosenPrize::Show(Pool pool) {
  constexpr int32_t kNotYet = 21150019;
  const auto prize = Hunt().PrizeOf(pool);
  const bool isGot = Hunt().IsRevealed(pool);
  m_textWhat->SetText(G::R(pool == Pool::Floor ? kFloorPrize : kFinalPrize));
  m_reward->Show(static_cast<bool>(prize));
  m_imgNone->SetActive(!prize);
  m_goGot->SetActive(prize && isGot);
  m_textName->SetText(prize ? BootyHelper::GetBaseShowData(*prize)->ItemName : G::R(kNotYet));
  if (!prize) return;
  m_reward->InitItem(prize, false);
  m_reward->SetNumStr(Format("x{0}", prize->AwardItemCnt));
  m_reward->ShowMaskGo(isGot);
  m_reward->BindClickEvent<&ChosenPrize::TapReward>(this);
}

void CatacombsTreasurePage::BindMemberProperty() {
  m_floorPrize = CreateWidget<ChosenPrize>(m_itemGrandPrize);
  m_finalPrize = CreateWidget<ChosenPrize>(m_itemUltimate);
  m_floorPrize->BindClickEvent<&CatacombsTreasurePage::TapPrize>(this, Pool::Floor);
  m_finalPrize->BindClickEvent<&CatacombsTreasurePage::TapPrize>(this, Pool::Final);
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&CatacombsTreasurePage::ClaimBox>(this);
  m_boxes->CanTap = Delegate<bool()>::Fn(this, [this] { return !Hunt().IsAuto() && !m_owed; });
}
void CatacombsTreasurePage::RegisterEvent() {
  AddUIEvent<&CatacombsTreasurePage::RefreshUI>(ICatacombsTreasureUI_Event::TheChangeDataNeedToRefreshUI);
  AddUIEvent<&CatacombsTreasurePage::RefreshUI>(ICatacombsTreasureUI_Event::OnPlayAllLeftoverEffect);
  AddUIEvent<&CatacombsTreasurePage::OnData>(ICatacombsTreasureUI_Event::OnDataChangeNotify);
  AddUIEvent<&CatacombsTreasurePage::PlayEffectByLottery>(ICatacombsTreasureUI_Event::OnCatacombsLtEnd);
  AddUIEvent<&CatacombsTreasurePage::OnRewards>(ICatacombsTreasureUI_Event::OnCatacombsRewardShow);
  AddUIEvent<&CatacombsTreasurePage::OnStep>(ICatacombsTreasureUI_Event::OnPlayEffectEndShowRewardPop);
  AddUIEvent<&CatacombsTreasurePage::ShowBoxTip>(ICatacombsTreasureUI_Event::ShowBoxTipsUI);
  AddUIEvent<&CatacombsTreasurePage::OnAutoStatus>(ICatacombsTreasureUI_Event::CheckAutoStatus);
}
void CatacombsTreasurePage::OnCreate() {
  constexpr int32_t kTimeLeft = 21150027;
  ShowTimeLeft(m_textTime, kActivity, kTimeLeft, texts::kEventIsOver);
  RefreshUI();
  if (!Hunt().AreBothChosen()) Hunt().SetAuto(false);
  InitAutoParam();
  CheckAutoStatus(true);
  auto& record = Saved<ActorSaveData>();
  if (record.CatacombsSkipFirstPop != 0) return;
  record.CatacombsSkipFirstPop = 1;
  record.Save();
  ShowSetRewardUI(Pool::Floor);
}
// Shows at once all prizes that the player hasn't seen yet: without the page nothing else would.
void CatacombsTreasurePage::OnDestroy() { ShowPrizes({.Awards = std::exchange(m_owed, nullptr)}); }

// --- what it shows

void CatacombsTreasurePage::RefreshUI() {
  if (!Hunt().GrottoActConfig || !Hunt().GrottoActData) return;
  RefreshGrid(true);
  RefreshTopInfo();
  RefreshDownInfo();
  RefreshAd();
}
// What a draw has changed waits until its brick has broken.
void CatacombsTreasurePage::OnData() {
  const bool isNewFloor = Hunt().GrottoActData && Hunt().GrottoActData->CurrFloor != m_currFloor;
  if (isNewFloor || (!CatacombsTreasureNetMgr::Instance().IsDrawing() && !m_owed)) RefreshUI();
}

void CatacombsTreasurePage::Layout(int32_t bricks) {
  const auto side = static_cast<int32_t>(std::sqrt(static_cast<float>(bricks)));
  const float cell = side == 3 || side == 4 ? 136.0f : side == 5 ? 117.0f : 98.0f;
  Grid& grid = *m_tfGridRoot->Get<Grid>();
  grid.Columns = std::max(side, 1);
  grid.Cell = {cell, cell};
}
void CatacombsTreasurePage::RefreshGrid(bool withDoor) {
  constexpr float kWidest = 136;
  const auto& cells = Hunt().GetBaseCfgList();
  const uint32_t floor = Hunt().GrottoActData->CurrFloor;
  if (std::exchange(m_currFloor, floor) != floor) {
    m_curSelectGird = 0;
    InitAutoParam();
  }
  if (m_brickList.size() != cells.size()) {
    Layout(cells.Count());
    AdjustIconNum(m_brickList, cells.Count(), m_tfGridRoot, m_itemBrick);
  }
  const float scale = m_tfGridRoot->Get<Grid>()->Cell.x / kWidest;
  for (size_t i = 0; i < cells.size(); ++i) {
    m_brickList[i]->InitData(cells[i]->GridPattern, scale);
    m_brickList[i]->BindClickEvent<&CatacombsTreasurePage::ClickBrick>(this, static_cast<uint32_t>(i) + 1);
  }
  for (const Data::Broken& broken : Hunt().GetMapDataList()) {
    BrickItem& brick = *m_brickList[broken.Grid - 1];
    const bool isDoor = withDoor && broken.Is == Data::Broken::FloorPrize && Hunt().HasDoor();
    isDoor ? brick.InitDoor() : brick.InitData(broken.Won);
  }
  m_floorPrize->Show(Pool::Floor);
  m_finalPrize->Show(Pool::Final);
}

void CatacombsTreasurePage::RefreshTopInfo() {
  constexpr int32_t kFloor = 21150028;
  m_textCurrLevel->SetText(G::R(kFloor, UICommonCfg::GetInt2Chinese(static_cast<int32_t>(m_currFloor))));
  const auto goods = ItemConfigDataMgr::GetItemConfig(Hunt().GrottoActConfig->CostItemID);
  m_goCost->SetActive(static_cast<bool>(goods));
  if (!goods) return;
  UISpriteHelper::SetSprite(m_imgCost, goods->IconName());
  m_textCost->SetText(Format("x{0}", Hunt().GrottoActData->CostItemCnt));
}

void CatacombsTreasurePage::RefreshDownInfo() {
  const uint32_t draws = Hunt().GrottoActData->CumuLotteryCnt;
  constexpr int32_t kTimes = 21150035;
  std::vector<BoxBar::Box> boxes;
  for (const auto& box : Entries(Hunt().GrottoActConfig->CumuCfgList, Hunt().GrottoActConfig->CumuCfgCnt)) {
    boxes.push_back({.Needed = static_cast<int32_t>(box->CumuCnt),
                     .Is = draws < box->CumuCnt                          ? BoxBar::Ahead
                           : Hunt().GetIsGetAdjectiveAward(box->CumuCnt) ? BoxBar::Claimed
                                                                         : BoxBar::CanClaim,
                     .Rewards = box->BootyAwardList,
                     .Picture = box->BoxIcon,
                     .Words = G::R(kTimes, box->CumuCnt),
                     .WordsColor = draws < box->CumuCnt ? "bc9e85"_rgb : "fff989"_rgb,
                     .Shines = true,
                     .Greys = true});
  }
  m_boxes->Show(static_cast<int32_t>(draws), std::move(boxes));
  m_textColostrum->SetText(Format("{0}", draws));
}
void CatacombsTreasurePage::ClaimBox(int32_t place) {
  const auto& box = Hunt().GrottoActConfig->CumuCfgList[static_cast<size_t>(place)];
  CatacombsTreasureNetMgr::Instance().GrottoActAdjectiveReq(box->CumuCnt);
}
// Shows a box's tip above the boxes, `x` from their middle.
void CatacombsTreasurePage::ShowBoxTip(const Awards& awards, float x) {
  constexpr float kAbove = 60;
  UISys::Mgr().ShowWindowAsync<CommonBoxInfoUI>([&](Handle<CommonBoxInfoUI> window) {
    window->SetValue(awards, kAbove, LocalToScreen(*m_boxes->m_go, {x, 0}));
  });
}

// Tells of free tickets while there are some. Nobody can claim them: the server has no message for that, and no
// advert.
void CatacombsTreasurePage::RefreshAd() {
  constexpr int32_t kFree = 21002007;
  const bool isFree = Hunt().GrottoActData->FreeItemRecvCnt < Hunt().GrottoActConfig->FreeItemTotalCnt;
  m_btnAdvertisement->SetActive(isFree);
  const auto goods = ItemConfigDataMgr::GetItemConfig(Hunt().GrottoActConfig->CostItemID);
  if (goods) UISpriteHelper::SetSprite(m_imgAdvertisement, goods->IconName());
  m_textAdTimes->SetText(isFree ? G::R(kFree) : "");
  m_goAdEffectRoot->SetActive(isFree);
}
void CatacombsTreasurePage::OnClickAdvertisementBtn() {
  constexpr int32_t kNoAdvert = 21150026;
  if (!m_owed) ShowTip(kNoAdvert);
}

void CatacombsTreasurePage::ShowSetRewardUI(Pool pool) {
  if (m_owed) return;
  UISys::Mgr().ShowWindowAsync<TreasureSelectPopUI>([pool](auto window) { window->SwitchPage(pool); });
}
void CatacombsTreasurePage::OnClickSetRewardBtn() { ShowSetRewardUI(Pool::Floor); }

void CatacombsTreasurePage::OnClickRuleBtn() {
  constexpr int32_t kTitle = 20360082, kHow = 21143001, kHowName = 21150023, kOddsName = 21150024;
  List<Odds> odds;
  for (const auto& each : Hunt().GetCatacombsRateDataList()) {
    auto awards = MakeRef<net::CSBootyAwardList>();
    if (each.Item) Add(*awards, *each.Item);
    odds.push_back({awards, NumberText(each.Rate * 100, "0.##") + "%", !each.Item});
  }
  CARTabData second = OddsTab(odds);
  second.TabName = G::R(kOddsName);
  if (Hunt().ChosenOf(Pool::Floor) == 0) {
    constexpr int32_t kChooseThem = 21170005;
    second = CARTabData::CreateText(G::R(kChooseThem), second.TabName);
  }
  UISys::Mgr().ShowWindowAsync<CommonActivityRuleUI>([&](auto window) {
    window->Init({G::R(kTitle), {CARTabData::CreateText(G::R(kHow), G::R(kHowName)), second}});
  });
}

// --- a draw

Handle<BrickItem> CatacombsTreasurePage::SelectGird() const {
  const size_t place = size_t{m_curSelectGird} - 1;
  return place < m_brickList.size() ? m_brickList[place] : nullptr;
}

void CatacombsTreasurePage::ClickBrick(Handle<BrickItem> brick) {
  if (!Hunt().GrottoActData) return;
  if (!Hunt().AreBothChosen()) {
    StopAuto();
    ShowSetRewardUI(Pool::Floor);
    return ShowTip(kChooseFirst);
  }
  if (CatacombsTreasureNetMgr::Instance().IsDrawing() || m_owed) return;
  if (brick->IsDoor()) return CatacombsTreasureNetMgr::Instance().GrottoActNextReq();
  if (brick->AlreadyLottery() || !Hunt().GrottoActConfig) return;
  const auto grid = brick->EventParam1<uint32_t>();
  const auto owned = static_cast<uint32_t>(ActorHelper::GetItemCountByItemId(Hunt().GrottoActConfig->CostItemID));
  owned >= Hunt().GrottoActData->CostItemCnt ? PlayLotteryReq(grid) : AskForDiamonds(grid);
}

// Diamonds can only pay the whole draw, not a missing part of its price. Who wants no more questions for the
// bricks that he taps is still asked before it pays by itself, one brick after another.
void CatacombsTreasurePage::AskForDiamonds(uint32_t grid) {
  constexpr int32_t kTitle = 21150020, kContent = 21150021, kPlenty = 20010128, kScarce = 20010129;
  constexpr auto kDiamond = ResDef::CurrencyType::CURRENCY_DIAMOND;
  const uint32_t item = Hunt().GrottoActConfig->CostItemID, need = Hunt().GrottoActData->CostDiamondCnt;
  const uint32_t own = CurPlayer() ? CurPlayer()->GetMoney(kDiamond) : 0;
  const auto goods = ItemConfigDataMgr::GetItemConfig(item);
  AskToPay(
      {.Title = G::R(kTitle, goods ? goods->ItemName() : ""),
       .Content = G::R(kContent, UICommonCfg::GetCurrencyIconName(kDiamond, true), Format("x{0}", need),
                       G::R(own > need ? kPlenty : kScarce, TextConfigMgr::Numdispose(own)),
                       UICommonCfg::GetRichIconName(goods ? goods->IconName() : ""),
                       Format("x{0}", Hunt().GrottoActData->CostItemCnt), ActorHelper::GetItemCountByItemId(item)),
       .SkipTag = Hunt().IsAuto() ? "CatacombsTreasureUI_Auto" : "CatacombsTreasureUI_OnClick",
       .Currency = kDiamond,
       .Price = need,
       .OnNo = Delegate<void()>::Of<&CatacombsTreasurePage::StopAuto>(this),
       .Activity = kActivity},
      Delegate<void()>::Fn(this, [this, grid, isLast = own <= need] {
        PlayLotteryReq(grid);
        if (isLast) StopAuto();
      }));
}
void CatacombsTreasurePage::PlayLotteryReq(uint32_t grid) {
  CatacombsTreasureNetMgr::Instance().GrottoActLotteryReq(grid);
}

void CatacombsTreasurePage::PlayEffectByLottery(const Ref<net::CSGrottoActLotteryRes>& reply) {
  if (!reply) {
    StopAuto();
    return RefreshUI();
  }
  m_curSelectGird = reply->GridID;
  m_bootyAwardList = m_owed = reply->BootyAwardList;
  const auto brick = SelectGird();
  if (!brick) return GetAwardForPop();
  brick->PlayEffectByLottery(reply->RewardType,
                             Delegate<void()>::Of<&CatacombsTreasurePage::GetAwardForPop>(this));
}
void CatacombsTreasurePage::OnRewards(const Awards& awards) {
  if (!awards || awards->AwardItemCnt == 0 || !Hunt().GrottoActData) return;
  m_bootyAwardList = awards;
  GetAwardForPop();
}
void CatacombsTreasurePage::OnStep(RewardPopType step) {
  if (!m_bootyAwardList || m_bootyAwardList->AwardItemCnt == 0) return;
  if (step == RewardPopType::Floor_1) ShowFloorPrize();
  if (step == RewardPopType::Floor_2) ShowLeftover();
}
void CatacombsTreasurePage::GetAwardForPop() {
  const auto broken = Hunt().GetMapDataList();
  const auto drawn = std::find_if(broken.begin(), broken.end(),
                                  [this](const Data::Broken& brick) { return brick.Grid == m_curSelectGird; });
  const auto kind = drawn == broken.end() ? Data::Broken::Usual : drawn->Is;
  if (m_bootyAwardList->AwardItemCnt > 1 || kind == Data::Broken::FloorPrize) return ShowFloorPrize();
  kind == Data::Broken::FinalPrize ? ShowFinalPrize() : RefreshNormal();
}

void CatacombsTreasurePage::RefreshNormal() {
  m_owed = nullptr;
  ShowPrizes({.Awards = m_bootyAwardList});
  InitAutoParam();
  RefreshUI();
}
void CatacombsTreasurePage::ShowFinalPrize() {
  constexpr int32_t kInfo = 21150034;
  m_owed = nullptr;
  ShowPrizes({.Awards = m_bootyAwardList,
              .Look = ActivityRewardType::MGXBBigReward,
              .Title = G::R(kFinalPrize),
              .Info = G::R(kInfo)});
  StopAuto();
  RefreshUI();
}
void CatacombsTreasurePage::ShowFloorPrize() {
  constexpr int32_t kInfo = 21150032;
  const bool isAlone = m_bootyAwardList->AwardItemCnt == 1;
  if (const auto brick = SelectGird()) brick->InitData(m_bootyAwardList->AwardItem[0]);
  StopAuto();
  m_owed = isAlone ? nullptr : PartOf(*m_bootyAwardList, 1, m_bootyAwardList->AwardItemCnt);
  if (isAlone) RefreshGrid(false);  // else the other bricks have yet to fall apart
  RefreshDownInfo();
  using Next = Delegate<void()>;
  ShowPrizes({.Awards = PartOf(*m_bootyAwardList, 0, 1),
              .Look = ActivityRewardType::MGXBBigReward,
              .Title = G::R(kFloorPrize),
              .Info = G::R(kInfo),
              .OnClose = isAlone ? Next::Of<&CatacombsTreasurePage::PlayDoorAppearEffect>(this)
                                 : Next::Of<&CatacombsTreasurePage::PlayAllLeftoverEffect>(this)});
}
// All bricks that are left fall apart. Only the first of them tells when that was seen.
void CatacombsTreasurePage::PlayAllLeftoverEffect() {
  bool isFirst = true;
  for (const auto& brick : m_brickList) {
    if (brick->AlreadyLottery()) continue;
    brick->PlayAllLeftoverEffect(std::exchange(isFirst, false)
                                     ? Delegate<void()>::Of<&CatacombsTreasurePage::ShowLeftover>(this)
                                     : Delegate<void()>());
  }
  if (isFirst) ShowLeftover();
}
void CatacombsTreasurePage::ShowLeftover() {
  constexpr int32_t kInfo = 21150033;
  const Awards owed = std::exchange(m_owed, nullptr);
  RefreshGrid(false);
  RefreshDownInfo();
  ShowPrizes({.Awards = owed,
              .Info = G::R(kInfo),
              .OnClose = Delegate<void()>::Of<&CatacombsTreasurePage::PlayDoorAppearEffect>(this)});
}
// While the player looks at his prizes, the next hunt may begin: there is no door on its first floor yet.
void CatacombsTreasurePage::PlayDoorAppearEffect() {
  const auto brick = SelectGird();
  if (brick && Hunt().HasDoor()) brick->InitDoor();
}

// --- by itself

void CatacombsTreasurePage::OnClickAutoBtn() {
  if (!Hunt().GrottoActData) return;
  if (!Hunt().AreBothChosen()) {
    ShowSetRewardUI(Pool::Floor);
    return ShowTip(kChooseFirst);
  }
  Hunt().SetAuto(!Hunt().IsAuto());
  InitAutoParam();
  CheckAutoStatus(true);
}
void CatacombsTreasurePage::CheckAutoStatus(bool withTip) {
  constexpr int32_t kIsOn = 21150031;
  m_goAutoGou->SetActive(Hunt().IsAuto());
  m_textAuto->SetActive(!Hunt().IsAuto());
  m_textLeftTime->SetActive(Hunt().IsAuto());
  if (withTip && Hunt().IsAuto()) ShowNote(kIsOn);
}
void CatacombsTreasurePage::InitAutoParam() {
  constexpr float kPause = 1;
  m_autoCurTime = kPause;
  m_curIsSend = false;
  m_shownSeconds = -1;
}
void CatacombsTreasurePage::StopAuto() {
  Hunt().SetAuto(false);
  CheckAutoStatus(false);
}
void CatacombsTreasurePage::OnUpdate() {
  constexpr int32_t kDrawsIn = 21150025;
  if (!Hunt().IsAuto()) return;
  if (UISys::Mgr().GetWindow<TreasureSelectPopUI>()) return InitAutoParam();  // he may choose another prize
  const auto seconds = static_cast<int32_t>(m_autoCurTime);
  if (m_autoCurTime >= 0 && std::exchange(m_shownSeconds, seconds) != seconds)
    m_textLeftTime->SetText(G::R(kDrawsIn, seconds));
  m_autoCurTime -= GameTime::deltaTime;
  if (m_autoCurTime > 0 || std::exchange(m_curIsSend, true)) return;
  RandomDraw();
}
void CatacombsTreasurePage::RandomDraw() {
  List<Handle<BrickItem>> whole;
  for (const auto& brick : m_brickList) {
    if (!brick->AlreadyLottery()) whole.push_back(brick);
  }
  if (whole.empty()) return StopAuto();  // while it is on, boxes can't be opened
  UISys::Mgr().CloseWindow<GetRewardUI>();
  if (UISys::Mgr().GetWindow<GetRewardUI>()) return InitAutoParam();  // others have waited behind those
  ClickBrick(whole[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, whole.Count()))]);
}
