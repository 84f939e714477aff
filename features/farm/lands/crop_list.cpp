#include "features/farm/lands/crop_list.h"

#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "engine/motion/tween.h"
#include "engine/ui/scroll_view.h"
#include "features/farm/lands/land_tap.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_state.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

namespace {
bool IsFriend(uint64_t role) { return FriendMgr::Instance().IsFriend(role); }

template <class T>
HomeFarmGrowthCropItem::Crop CropOf(const Ref<T>& land) {
  const bool isRipe = land->Status == ToInt(net::FarmCropLifeCycleType::CROP_LIFE_CYCLE_TYPE_RIPE);
  return {land->LandID, land->CropID, land->RipeTime, isRipe};
}
}  // namespace

// --- a crop

void HomeFarmGrowthCropItem::RegisterEvent() {
  AddUIEvent<&HomeFarmGrowthCropItem::OnLand>(IHomeUI_Event::OnSelectedLandIDChange);
}
void HomeFarmGrowthCropItem::InitItem(const Crop& crop, uint64_t owner) {
  m_crop = crop;
  m_owner = owner;
  const auto row = HomeTables().GetHomeFarmCropConfigById(crop.CropId);
  const auto goods = row ? ItemTables().GetGoodsConfig(static_cast<uint32_t>(row->ItemID)) : nullptr;
  m_textCropName->SetText(goods ? goods->NameTextId : "");
  m_isGrowing = true;
  UpdateTime();
  OnLand(HomeLands().SelectedLandCfg());
}
void HomeFarmGrowthCropItem::OnLand(HomeFarmLandMgr::Land land) {
  const bool isChosen = land && land->LandID == m_crop.LandId;
  m_textCropName->Tint = isChosen ? "c78800"_rgb : "665359"_rgb;
}

void HomeFarmGrowthCropItem::UpdateTime() {
  const int32_t left = m_crop.IsRipe ? 0 : static_cast<int32_t>(m_crop.RipeTime) - TimeUtil::GetServerSeconds();
  if (left > 0) return ShowGrowing(left);
  if (std::exchange(m_isGrowing, false)) ShowRipe();
}
void HomeFarmGrowthCropItem::ShowGrowing(int32_t secondsLeft) {
  const auto whole = static_cast<float>(HomeTables().GetCropGrowCycleTime(m_crop.CropId));
  m_textRipeTime->SetText(TimeUtil::GetFormatTime(secondsLeft, FormatTimeType::HourMinSecType, " : "));
  m_sliderRipeTime->SetValue(whole > 0 ? std::max(1 - static_cast<float>(secondsLeft) / whole, 0.0f) : 0);
  UISpriteHelper::SetSprite(m_imgSliderFill, "zy_jindu_C2");
  ShowState(m_owner == 0 ? "zy_icon_jiaoshui" : "zy_icon_csxz", CanTakeManure());
}
void HomeFarmGrowthCropItem::ShowRipe() {
  m_textRipeTime->SetText("");
  m_sliderRipeTime->SetValue(1);
  UISpriteHelper::SetSprite(m_imgSliderFill, "zy_jindu_C3");
  if (m_owner == 0) return ShowState("zy_icon_keshouhuo", true);
  const auto land = HomeData().GetRolePubLandDataById(m_owner, m_crop.LandId);
  ShowState("zy_icon_touqu", !IsFriend(m_owner) && HomeData().CheckCanStealRoleCrop(m_owner, land, false));
}
void HomeFarmGrowthCropItem::ShowState(std::string_view icon, bool isShown) {
  m_imgState->SetActive(isShown);
  UISpriteHelper::SetSprite(m_imgState, icon);
}
bool HomeFarmGrowthCropItem::CanTakeManure() const {
  if (m_owner != 0) return IsFriend(m_owner) && HomeData().CheckCanAssistFriendLand(m_owner, m_crop.LandId, false);
  const FarmLands::Land land = HomeData().GetHomeFarmLandDataById(m_crop.LandId);
  return land && land->ManUreUseCnt < HomeDataMgr::PerLandCanAccecpManureCnt;
}

// --- all of them

void HomeFarmGrowthCropListWidget::RegisterEvent() {
  using List = HomeFarmGrowthCropListWidget;
  RefreshOn<&List::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                            IHomeUI_Event::OnHomeFarmDataChange);
  AddUIEvent<&List::OnFarm>(IHomeUI_Event::OnHomeFarmFriendDataChange);
}
void HomeFarmGrowthCropListWidget::OnCreate() {
  Every<&HomeFarmGrowthCropListWidget::Tick>("HomeFarmGrowthCropListWidget", 1);
}
void HomeFarmGrowthCropListWidget::OnFarm(uint64_t role) {
  if (role == m_owner) RefreshSoon<&HomeFarmGrowthCropListWidget::Refresh>();
}

void HomeFarmGrowthCropListWidget::Init(uint64_t owner) {
  if (std::exchange(m_owner, owner) != owner) m_isSeen = m_isOpen;
  Refresh();
}

// The crops of the shown farm. On the player's own farm ripe ones come first.
List<HomeFarmGrowthCropItem::Crop> HomeFarmGrowthCropListWidget::CropsNow() const {
  List<Crop> ripe, growing;
  if (m_owner == 0) {
    for (const auto& land : HomeData().GetAllCanCollectLandList()) ripe.push_back(CropOf(land));
    for (const auto& land : HomeData().GetAllCanManureLandList(false)) growing.push_back(CropOf(land));
  } else {
    for (const auto& land : HomeData().GetRoleHasCropLandEntryList(m_owner)) growing.push_back(CropOf(land));
  }
  std::ranges::stable_sort(growing, {}, &Crop::RipeTime);
  ripe.insert(ripe.end(), growing.begin(), growing.end());
  return ripe;
}
bool HomeFarmGrowthCropListWidget::HasSomethingToDo() const {
  if (m_owner == 0)
    return !HomeData().GetAllCanCollectLandList().empty() || HomeData().CheckHasCanOneKeyManureLand();
  return IsFriend(m_owner) ? HomeData().CheckCanOneKeyAssistFriend(m_owner)
                           : HomeData().CheckCanOneKeyStealRoleCrop(HomeData().GetRoleHomePubData(m_owner));
}

void HomeFarmGrowthCropListWidget::Refresh() {
  const List<Crop> crops = CropsNow();
  m_tfBody->SetActive(!crops.empty());
  m_tfRedPoint->SetActive(!m_isSeen && HasSomethingToDo());
  if (!m_isOpen || crops.empty()) return;
  ShowAll(m_rows, crops, m_tfRows, m_itemCrop, [&](auto& item, auto& crop) {
    item.InitItem(crop, m_owner);
    item.BindClickEvent(UIEventItem<HomeFarmGrowthCropItem>::Click::Fn(
        this, [land = crop.LandId, owner = m_owner](auto) { TapLand(land, owner); }));
  });
  Fit();
}
// Makes the list as high as its rows, up to eight of them.
void HomeFarmGrowthCropListWidget::Fit() {
  constexpr size_t kMost = 8;
  const float row = m_itemCrop->GetRect()->SizeDelta.y, gap = 6;
  const size_t shown = std::min(m_rows.size(), kMost);
  m_goScroll->GetRect()->SizeDelta.y = static_cast<float>(shown) * (row + gap) - gap;
  m_goScroll->Get<ScrollView>()->Vertical = m_rows.size() > kMost;
}

void HomeFarmGrowthCropListWidget::OnClickShowBtn() {
  m_isOpen = !m_isOpen;
  m_isSeen |= m_isOpen;
  PlayAnimOnly(m_isOpen);
  Refresh();
}
void HomeFarmGrowthCropListWidget::PlayAnimOnly(bool isOn) {
  constexpr float kSeconds = 0.16f;
  Tween::Cancel(m_goList.Get());
  if (isOn) m_goList->SetActive(true);
  Tween::Scale(m_goList.Get(), {1, isOn ? 1.0f : 0.0f, 1}, kSeconds).Curve(Ease::OutCubic).Start();
  Tween::TurnZ(m_goArrow.Get(), isOn ? -90 : 0, kSeconds).Start();
}

// A crop must be ripe by now and the server hasn't said so: it is asked, but not each second.
void HomeFarmGrowthCropListWidget::Tick() {
  constexpr int32_t kPatience = 3;
  if (!m_go->Active()) return;
  if (m_isOpen)
    for (const auto& row : m_rows) row->UpdateTime();
  const bool isOverdue =
      m_owner == 0 && std::ranges::any_of(HomeData().GetAllCanManureLandList(false), [](const auto& land) {
        return static_cast<int32_t>(land->RipeTime) <= TimeUtil::GetServerSeconds();
      });
  m_ticksOverdue = isOverdue ? m_ticksOverdue + 1 : 0;
  if (m_ticksOverdue < kPatience) return;
  m_ticksOverdue = 0;
  HomeNetMgr::Instance().FarmDataReq();
}
