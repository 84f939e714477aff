/*
 * Shows one land of a farm, the player's own or another's, with its crop, its lock, its rise to a
 * level and a sign for what can be done. SetData picks the land and its owner; RefreshAll then
 * copies the land's data into m_now, and the other parts draw from that copy. The signs also
 * depend on the other lands and on the chosen one, so they have to be refreshed when those change,
 * even if this land stays the same. Taps go to TapLand, except on the sprout, which starts the
 * sowing itself.
 */
#include "features/farm/lands/land_item.h"

#include "base/format.h"
#include "config/rows/chapter.h"
#include "config/rows/effect.h"
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/model.h"
#include "config/rows/player_level.h"
#include "core/service/upcalls.h"
#include "features/farm/lands/land_tap.h"
#include "game/benefit/benefits.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_state.h"
#include "ui/effect/replay.h"
#include "ui/farm/farm_places.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_frame_animator_widget.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/time_bar.h"

using Stage = net::FarmCropLifeCycleType;

namespace {
constexpr int32_t kEmpty = ToInt(Stage::CROP_LIFE_CYCLE_TYPE_INIT),
                  kRipe = ToInt(Stage::CROP_LIFE_CYCLE_TYPE_RIPE);
constexpr uint32_t kRisingEffect = 629;
constexpr std::string_view kSprout = "sprout";  // the sign of a land that wants seeds

// Sparks in the colour of the crop's element; 0: it has none.
uint32_t HarvestEffect(const ResDef::FarmCropConfig& crop) {
  // The place in the table is the crop's MagicType. For type 1 a tree gets 202 and another crop
  // 202 + 5 = 207; types 0 and 5 have no sparks.
  constexpr uint32_t kNone = 0, kOfTrees[] = {kNone, 202, 203, 201, 199, kNone, 200};
  constexpr uint32_t kFromTreesToOthers = 5;
  if (crop.MagicType < 0 || crop.MagicType >= std::ssize(kOfTrees)) return kNone;
  const uint32_t ofTree = kOfTrees[crop.MagicType];
  const bool isTree = crop.CropType == ToInt(ResDef::FarmCropType::FARM_CROP_TYPE_TREE);
  // kNone is looked for first, or else a crop without sparks would get 0 + 5 and play some other
  // effect.
  return ofTree == kNone || isTree ? ofTree : ofTree + kFromTreesToOthers;
}

// The first thing that the player lacks for a land; empty: he lacks only the money, if anything.
std::string WhyLocked(const ResDef::FarmLandConfig& land) {
  using enum ResDef::LevelDifficultType;
  using enum ResDef::ChapterType;
  // The order decides what is told: farm level, chapter, player level, then VIP level. A player
  // who lacks several reads only the first.
  if (HomeData().FarmLevel < land.UnlockFarmLv) return G::R(21007073, land.UnlockFarmLv);
  if (ActorHelper::GetCurUnlockChapterID(DifficultNormal, CHAPTER_TYPE_NORMAL, 0) < land.UnlockChapterID) {
    const auto chapter = LevelTables().GetChapterCfg(land.UnlockChapterID);
    // If the chapter has no row, it cannot be named, and the next conditions are tried instead.
    if (chapter) return G::R(21006059, Format("{0}-{1}", chapter->ChapterGroupID, chapter->ChapterNum));
  }
  const int32_t level = CurPlayer() ? static_cast<int32_t>(CurPlayer()->Level()) : 1;
  if (level < land.UnlockLevel) return G::R(21006060, land.UnlockLevel);
  const auto vip = static_cast<int32_t>(VIPDataMgr::Instance().VipLevel);
  return vip < land.UnlockVIPLv ? G::R(21006058, land.UnlockVIPLv) : "";
}
}  // namespace

// A template, since own lands and those of other roles come as different types that share these
// fields. No land gives the default LandNow.
template <class T>
HomeFarmLandItem::LandNow HomeFarmLandItem::Of(const Ref<T>& land) {
  if (!land) return {};
  // The server tells the new level as soon as the rise begins. Until its end the land counts as
  // one lower: level 2 with an end time ahead is shown as 1.
  const bool isRising = TimeUtil::GetServerSeconds() < static_cast<int32_t>(land->LevelUpEndTime);
  return {true, land->Status, land->CropID, land->LandLevel - (isRising ? 1 : 0), land->LevelUpEndTime};
}
// Compares the stored end with the clock of now, so it turns false when the time is over, even
// without a refresh. m_now.Level keeps the lower level until the next RefreshAll.
bool HomeFarmLandItem::IsRising() const {
  return TimeUtil::GetServerSeconds() < static_cast<int32_t>(m_now.RisesUntil);
}
bool HomeFarmLandItem::IsRipe() const { return m_now.Status == kRipe; }
int32_t HomeFarmLandItem::LandID() const { return m_land ? m_land->LandID : 0; }

// The effect is made once and stays; ShowRising only switches its node on and off.
void HomeFarmLandItem::OnCreate() { CreateUIEffect(kRisingEffect, m_goLvUpdatingEffct); }
void HomeFarmLandItem::OnClickLandClickBtn() { TapLand(LandID(), m_owner); }
// A tap on the sprout sows, even on a land that could rise, too; a tap on the land would raise it.
void HomeFarmLandItem::OnClickHintBtn() {
  // The sign is worked out anew at the tap, as the bag or the chosen land may have changed since
  // it was drawn.
  if (HintNow().Icon != kSprout) return OnClickLandClickBtn();
  // This way does not pass through TapLand, so it has to ask for itself whether the player is kept
  // from the lands.
  if (!IsKeptFromLands()) HomeLands().ChangeLandOperState(HomeFarmLandOperState::Plant, m_land);
}

// --- What it shows

void HomeFarmLandItem::SetData(Config land, uint64_t owner, Skin skin, int32_t baseOrder) {
  if (!land) return;
  // The new owner is stored while it is compared with the old one, so that IsOwn and RefreshAll
  // below already see the new farm.
  const bool isFarmChange = owner != std::exchange(m_owner, owner);
  m_land = land;
  m_skin = skin;
  // The tip about a finished rise belongs to the player's own farm and must not stay on a visit.
  if (!IsOwn()) m_goLevelUpEndTip->SetActive(false);
  RefreshAll(isFarmChange);
  RefreshLandOrder(baseOrder);
}

void HomeFarmLandItem::RefreshLandOrder(int32_t baseOrder) {
  if (!m_land) return;
  // The order comes from the land's row, counted from the base of the whole farm: base 100 and
  // SortOrder 3 give 103.
  m_order = baseOrder + static_cast<int32_t>(m_land->SortOrder);
  m_canvasLandOver->SortingOrder = m_order;
  EnterFarm(m_go, m_order);
}

void HomeFarmLandItem::RefreshAll(bool isFarmChange) {
  if (!m_land) return;
  const int32_t id = m_land->LandID;
  // Comes first, since all that follows reads m_now. The own farm and visited ones are kept in
  // different places.
  m_now =
      IsOwn() ? Of(HomeData().GetHomeFarmLandDataById(id)) : Of(HomeData().GetRolePubLandDataById(m_owner, id));
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(id, m_now.Level);
  if (m_skin) {
    // A locked land, or one without a row for its level, gets picture "1". Without a skin the
    // picture stays as it is.
    UISpriteHelper::SetSprite(m_imgLand, m_skin->ImageRes + (m_now.IsUnlocked && level ? level->Icon : "1"));
  }
  m_imgLand->SetGray(IsLocked());
  ShowLock();

  const uint8_t before = std::exchange(m_shownStatus, m_now.Status);
  // A change from 2 to 3 sounds, and so does a harvest from 4 to 0; sowing from 0 does not. A
  // change of farm is silent, as the old status belonged to another land.
  const bool hasGrown = before != m_shownStatus && before != kEmpty && !isFarmChange;
  constexpr int32_t kGrowthSound = 273;
  if (hasGrown && m_go->Active()) Upcall<IUiUpcalls>().PlaySound(kGrowthSound);
  // Has to be set before ShowCrop and RefreshSelectState, which both read it.
  m_crop = HomeTables().GetHomeFarmCropConfigById(m_now.CropID);
  // On another farm the crop appears anew even if the status happens to be the same.
  ShowCrop(isFarmChange || before != m_shownStatus);
  ShowRising();
  RefreshSelectState();
}

void HomeFarmLandItem::ShowLock() {
  const int32_t before = m_land->LandID - 1;
  // Lands are opened one after another. If 3 is unlocked and 4 and 5 are not, only 4 tells what it
  // wants; 5 shows no text and takes no taps. Land 1 has none before it.
  const bool isNext = IsLocked() && IsOwn() && (before < 1 || HomeData().CheckLandIsUnlock(before));
  m_goLockInfoNode->SetActive(isNext);
  m_btnLandClick->SetActive(isNext || !IsLocked());
  if (!isNext) return;
  constexpr int32_t kCanBeUnlocked = 21007074;
  const std::string why = WhyLocked(*m_land);
  m_textLockInfo->SetText(why.empty() ? G::R(kCanBeUnlocked) : why);
  // The point needs both: no condition is missing, and the check that includes the cost agrees.
  m_tfUnlockRed->SetActive(why.empty() && HomeData().CheckFarmLandCanUnlockWithCost(m_land->LandID, false));
}

void HomeFarmLandItem::ShowRising() {
  // Only an empty land shows its rise, so the bar never shares the place with a crop.
  const bool isRising = m_now.Status == kEmpty && IsRising();
  m_goLvUpdaing->SetActive(isRising);
  m_goLvUpdatingEffct->SetActive(isRising);
  if (!isRising) return;
  // m_now.Level is still the level that is being left, and the cost in time is read from its row:
  // for a rise from 1 to 2, the row of level 1.
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(m_land->LandID, m_now.Level);
  TimeBar::Show(m_sliderLvUpdating, m_now.RisesUntil, level ? level->CostTime : 0);
}

void HomeFarmLandItem::ShowCrop(bool isNew) {
  constexpr int32_t kPictures = 1, kStages = 4;  // ResType
  // Status 1 to 4 becomes picture 0 to 3, and an empty land -1. A higher status keeps the picture
  // or figure that was there.
  const int32_t stage = m_now.Status - 1;
  const bool isThere = m_crop && stage >= 0;
  const bool isPicture = isThere && m_crop->ResType == kPictures;
  m_imgCrop->SetActive(isPicture);
  m_tfCropSpineNode->SetActive(isThere && !isPicture);
  if (isPicture && stage < kStages) {
    UISpriteHelper::SetSprite(m_imgCrop, m_crop->ImgName[static_cast<size_t>(stage)], true);
    const Node& picture = *m_imgCrop->GetNode();
    // Puts the signs at the top of the picture: at y 10, 80 high and scaled by 0.5, that is 10 +
    // 40 = 50. The sprite has to be set before, since the size is read from the node.
    m_tfHints->SetPosition({0, picture.Position().y + picture.GetRect()->SizeDelta.y * picture.Scale.y, 0});
  } else if (isThere && !isPicture && stage < kStages) {
    ShowFigure(m_crop->ModelID[static_cast<size_t>(stage)], isNew);
  } else if (!isThere) {
    m_tfHints->SetPosition({});
  }
}

// The last digit of the crop's picture says which clips of the layout belong to it.
static int32_t NumberOf(const std::string& picture) {
  // "…3" gives 2, to be added to the first clip. An empty name, or an end other than 1 to 5, gives
  // 0 and so the first clip itself.
  const char last = picture.empty() ? '0' : picture.back();
  return last >= '1' && last <= '5' ? last - '1' : 0;
}
void HomeFarmLandItem::ShowFigure(int32_t model, bool isNew) {
  const auto row = ModelConfigMgr::Instance().GetFrameModelConfig(static_cast<uint32_t>(model));
  if (!row) return;
  m_tfHints->SetPosition({0, static_cast<float>(row->ModelHeight), 0});
  // Made when a figure is first needed, then used again for later crops and stages.
  if (!m_figure) m_figure = CreateWidgetByType<UIFrameAnimatorWidget>(m_tfCropSpineNode);
  const int32_t number = NumberOf(row->ModelFileUI);
  const auto idle = static_cast<FrameAnimState>(ToInt(FrameAnimState::Idle1) + number);
  const auto appear = static_cast<FrameAnimState>(ToInt(FrameAnimState::Appear1) + number);
  // A new crop or stage first plays its clip of appearing and then goes over to the idle one; a
  // mere refresh stays with the idle clip, so it does not pop up again.
  m_figure->InitWidget(row, FrameSpriteType::Home, true, isNew ? appear : idle);
  if (isNew) m_figure->SwitchUIAnimDelay(idle, 1);
}

// --- The one thing that can be done with it

void HomeFarmLandItem::RefreshSelectState() {
  const auto chosen = HomeLands().SelectedLandCfg();
  // Only the own farm has a chosen land, so the frame is never shown on a visit.
  m_goSelectNode->SetActive(IsOwn() && chosen && chosen == m_land);
  const Hint hint = HintNow();
  m_btnHint->SetActive(!hint.Icon.empty());
  if (hint.Icon.empty()) return;
  UISpriteHelper::SetSprite(m_imgHint, hint.Icon);
  m_imgFrame->SetActive(!hint.Frame.empty());
  UISpriteHelper::SetSprite(m_imgFrame, hint.Frame);
  m_textHint->SetText(hint.TextId != 0 ? G::R(hint.TextId) : "");
}

HomeFarmLandItem::Hint HomeFarmLandItem::HintNow() const {
  if (IsLocked()) return {};
  return IsOwn() ? HintOfOwn() : HintOfOther();
}
// The first that fits wins: harvest, manure, nothing while the land rises, the shovel, the sprout.
// A land that grows or rises therefore never offers seeds.
HomeFarmLandItem::Hint HomeFarmLandItem::HintOfOwn() const {
  constexpr int32_t kHarvest = 21170053;
  if (IsRipe()) return HintOfCrop(kHarvest);
  if (m_now.Status != kEmpty) return IsNextToManure() ? Hint{"zy_icon_jiaoshui"} : Hint();
  if (IsRising()) return {};
  if (HomeData().GetAllCanLvUpLandList().Contains(HomeData().GetHomeFarmLandDataById(LandID()))) return {"shovel"};
  return IsNextToSow() ? Hint{kSprout} : Hint();
}

// Only one land shows the sign for manure: the chosen one, or else the first that takes some.
bool HomeFarmLandItem::IsNextToManure() const {
  if (!HomeData().CheckHasAnyManure()) return false;
  const FarmLands::Lands& lands = HomeData().GetAllCanManureLandList(true);
  const auto chosen = HomeLands().SelectedLandCfg();
  const auto chosenLand = chosen ? HomeData().GetHomeFarmLandDataById(chosen->LandID) : nullptr;
  // The chosen land counts only if it takes manure. If it is empty or otherwise unfit, the first
  // land of the list keeps the sign.
  if (chosenLand && lands.Contains(chosenLand)) return chosen == m_land;
  return !lands.empty() && lands.front()->LandID == LandID();
}
// Only one land shows the sign for seeds, in the same way; lands that can rise say that instead.
bool HomeFarmLandItem::IsNextToSow() const {
  if (!HomeData().CheckHasAnySeed()) return false;
  const auto chosen = HomeLands().SelectedLandCfg();
  // Here the chosen land counts whatever its state is. If a growing land is chosen, no land shows
  // a sprout.
  if (chosen) return chosen == m_land;
  const FarmLands::Lands& canRise = HomeData().GetAllCanLvUpLandList();
  for (const auto& land : HomeData().GetAllInInitStateLandList(true)) {
    // Returns at the first land that cannot rise. If lands 1 and 2 are empty and 1 can rise, only
    // 2 gets the sprout.
    if (!canRise.Contains(land)) return land->LandID == LandID();
  }
  return false;
}

HomeFarmLandItem::Hint HomeFarmLandItem::HintOfOther() const {
  constexpr int32_t kSteal = 21170054;
  // Strangers can be robbed of ripe crops; friends are only helped, so a friend's ripe land shows
  // no sign.
  if (!FriendMgr::Instance().IsFriend(m_owner)) {
    const auto land = HomeData().GetRolePubLandDataById(m_owner, LandID());
    return IsRipe() && HomeData().CheckCanStealRoleCrop(m_owner, land, false) ? HintOfCrop(kSteal) : Hint();
  }
  if (m_now.Status == kEmpty || IsRipe() || !HomeData().CheckCanOneKeyAssistFriend(m_owner)) return {};
  const auto lands = HomeData().GetFriendCanHelpLandEntryList(m_owner);
  // Help goes to all lands at once, so one sign on the first of them is enough.
  return lands.front()->LandID == LandID() ? Hint{"zy_icon_xiezhu_2"} : Hint();
}
HomeFarmLandItem::Hint HomeFarmLandItem::HintOfCrop(int32_t textId) const {
  if (!m_crop) return {};
  const auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(m_crop->ItemID));
  const bool isTree = m_crop->CropType == ToInt(ResDef::FarmCropType::FARM_CROP_TYPE_TREE);
  // The frame shows the quality of the harvested goods. Trees have none, nor has a crop whose item
  // is not in the table; RefreshSelectState hides it then.
  return {m_crop->CollectIcon, textId,
          isTree || !goods ? "" : UICommonCfg::GetSkillQualityBgImgName(goods->Quality)};
}

// --- Figures work on this land

void HomeFarmLandItem::PlayEffect() {
  HideCollectBtn();
  const uint32_t effect = m_crop ? HarvestEffect(*m_crop) : 0;
  // The old sparks go first, so that two harvests in a row do not leave a stray effect. m_harvest
  // is emptied in the same step and stays so if this crop has none.
  DestroyUIEffect(std::exchange(m_harvest, {}));
  if (effect != 0) m_harvest = PlayOnce(effect, m_tfCollectEffect);
}
void HomeFarmLandItem::HideAllEffect() { DestroyUIEffect(std::exchange(m_harvest, {})); }

void HomeFarmLandItem::ShowLevelUpEndTip() {
  constexpr float kSeconds = 1.5f;
  // Ends the timer of an earlier tip. Otherwise a second tip after 1 second would be hidden by the
  // first timer after only half a second.
  EndTimer(m_endTipTimer);
  m_goLevelUpEndTip->SetActive(true);
  m_endTipTimer =
      After("HomeFarmLandItemShowEndTipTimer", kSeconds, [this] { m_goLevelUpEndTip->SetActive(false); });
}

void HomeFarmLandItem::ShowStealCropDurationCD() {
  const float wait = HomeDataMgr::StealCropWaitTime;
  m_goStealCD->SetActive(true);
  // The bar gets the end and the whole length, both with fractions: whole seconds would shorten
  // the wait by up to one.
  TimeBar::Show(m_sliderStealTime, TimeUtil::GetServerDetailSeconds() + wait, wait);
}
