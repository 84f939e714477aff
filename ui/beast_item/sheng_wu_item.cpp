/*
 * Draws a divine beast in a list and handles taps on it. InitItem fills the common parts, then
 * branches: the handbook shows whether a reward is waiting, the other lists whether the beast can
 * be woken. The handbook branch also sets m_state, which decides whether a later tap claims the
 * reward or opens the description. Taps just send requests or events and leave the item as it is;
 * a new InitItem shows the result.
 */
#include "ui/beast_item/sheng_wu_item.h"

#include "base/format.h"
#include "config/rows/divine_beast.h"
#include "config/rows/reward.h"
#include "engine/motion/tween.h"
#include "game/event/IShengWuUI.h"
#include "game/event/game_event.h"
#include "game/handbook/tu_jian_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/player/features.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "proto/handbook.h"
#include "ui/beast_item/beast_quality.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/open_window.h"

void ShowBeastTip(const Ref<ShengWuData>& beast) {
  // Does nothing if no window that can show a beast is returned.
  if (auto* tip = OpenWindowWith<ShowsBeast>("ShengWuTuJianDescUI")) tip->ShowBeast(beast);
}

// --- What is seen

void ShengWuItem::InitItem(const Beast& record, ScrollType scrollType, bool isMy) {
  m_data = record;
  m_scrollType = scrollType;
  // Reset before the checks below, so an item filled earlier doesn't keep a claimable state when
  // the new record is empty.
  m_state = State::NoActive;
  SetRedPoint(false);
  if (!record || !record->ConfigData.BaseConfig) return;
  ShowIcon(*record->ConfigData.BaseConfig);
  SetLevelTxt(Format("{0}", record->Level));
  SetRefineLevelTxt(record->RefineLv);
  ShowStars(record->ViewStarCnt, record->ConfigData.ShowStarConfig);
  scrollType == ScrollType::TuJian ? ShowInHandbook(isMy) : ShowAmongOwn(isMy);
}

// Draws the beast as it is, then writes its limits over level, refinement and stars. The order
// matters, since InitItem would overwrite them.
void ShengWuItem::InitMaxItem(const Beast& record, ScrollType scrollType, bool isMy) {
  InitItem(record, scrollType, isMy);
  if (!record || !record->ConfigData.BaseConfig) return;
  // A limit of 0 leaves the present level in place.
  if (int32_t level = record->GetLimitLevel()) SetLevelTxt(Format("{0}", level));
  m_textRefineLevel->SetText(Format("+{0}", record->GetLimitRefineLevel()));
  auto last = ShengWuTables().GetMaxShengWuUpStarConfig(record->ShengWuID);
  if (!last) return;
  auto star = static_cast<uint32_t>(last->ShengWuStar);
  auto look = PlantTables().GetStarQualityCfg(star);
  // Without a look for the highest star, the record's own is used.
  ShowStars(ActorHelper::GetPlantStarViewCount(star), look ? look : record->ConfigData.ShowStarConfig);
}

void ShengWuItem::ShowIcon(const ResDef::ShengWuBaseConfig& row) {
  UISpriteHelper::SetSprite(m_imgIconBg, ShengWuHelper::GetShengWuIconBg(row.Quality));
  UISpriteHelper::SetSprite(m_imgIconFrame, ShengWuHelper::GetShengWuIconFrame(row.Quality));
  UISpriteHelper::SetSprite(m_imgIcon, row.Icon);
}
void ShengWuItem::ShowStars(uint32_t count, Ptr<const ResDef::StarQualityConfig> look) {
  AdjustIconNum(m_stars, static_cast<int32_t>(count), m_tfStarList, m_itemStarItem);
  for (Handle<StarItem> star : m_stars) star->UpdateItem(look);
}
void ShengWuItem::SetRefineLevelTxt(int32_t level) {
  m_goRefineLevel->SetActive(level > 0);
  m_textRefineLevel->SetText(Format("+{0}", level));
}
// The number takes the place of the stars.
void ShengWuItem::SetNumTxt(std::string_view text) {
  m_textNum->SetActive(true);
  m_textNum->SetText(text);
  m_tfStarList->SetActive(false);
}
void ShengWuItem::PlayUpStarAnim() {
  constexpr float kFrom = 2.4f, kSeconds = 0.35f;
  if (m_stars.empty()) return;
  // The last star is the one just gained.
  Node* star = m_stars.back()->m_go.Get();
  // An older animation of this star would go on changing its scale against the new one.
  Tween::Cancel(star);
  // Begins at 2.4 times its size and shrinks to 1; OutBack goes slightly past the end before it
  // settles.
  star->Scale = {kFrom, kFrom, 1};
  Tween::Scale(star, {1, 1, 1}, kSeconds).Curve(Ease::OutBack).Start();
}

// --- Where it stands

void ShengWuItem::ShowReward(bool isWaiting) {
  m_imgGetReward->SetActive(isWaiting);
  m_textCanGetAward->SetActive(isWaiting);
  m_tfEffGetBuff->SetActive(isWaiting);
}

void ShengWuItem::ShowInHandbook(bool isMy) {
  constexpr uint32_t kClaim = 95;
  SetLevelComponentVail(false);
  m_tfStarList->SetActive(false);
  SetActiveBtn(false);
  // Without an entry the state stays NoActive, so a tap opens the description and claims nothing.
  auto entry = m_data->ConfigData.TuJianConfig;
  if (!entry) return;
  bool isWaiting = m_data->IsActive && isMy && !Features().HasClaimedBeast(m_data->ShengWuID);
  // An active beast is CanActive while its owner hasn't claimed the reward, and Actived afterwards
  // or when it belongs to someone else.
  m_state = isWaiting ? State::CanActive : m_data->IsActive ? State::Actived : State::NoActive;
  SetSuoActive(m_state != State::Actived);
  // The lock is a part of its own: a waiting reward keeps m_goSuo shown, but without the lock.
  m_imgSuo->SetActive(m_state == State::NoActive);
  ShowReward(isWaiting);
  if (!isWaiting) return;
  // Created at the first need and kept; ShowReward switches its parent on and off.
  if (!m_claim) m_claim = CreateUIEffect(kClaim, m_tfEffGetBuff);
  const auto& rewards =
      BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(entry->ShengActiveID));
  if (rewards.empty()) return;
  // Of several rewards, the first is shown.
  m_textGetNum->SetText(Format("{0}", rewards[0]->ItemCnt));
  auto reward = BootyHelper::GetBaseShowData(*rewards[0]);
  if (reward) UISpriteHelper::SetSprite(m_imgGetReward, reward->Icon);
}

void ShengWuItem::ShowAmongOwn(bool isMy) {
  constexpr uint32_t kWake = 197;
  // Own beasts wait for a tap until the server counts them as active.
  bool canWake = isMy && !m_data->IsSvrActive;
  SetLevelComponentVail(m_data->Level > 0);
  m_tfStarList->SetActive(true);
  // Takes away the marks that the handbook may have left on this item.
  ShowReward(false);
  m_imgSuo->SetActive(!canWake);
  // m_goSuo is shown for two reasons: the beast can be woken, and then the lock is hidden, or it
  // isn't active.
  SetSuoActive(canWake || !m_data->IsActive);
  SetActiveBtn(canWake);
  if (canWake && !m_wake) m_wake = CreateUIEffect(kWake, m_tfActiveEff);
}

// --- Taps

void ShengWuItem::OnClickClickBtn() {
  // Runs for each tap, whatever the list; what follows is for the handbook.
  m_clickAction();
  if (m_scrollType != ScrollType::TuJian || !m_data) return;
  if (m_state != State::CanActive) {
    return GameEvent::Get<IShengWuUI>().ShowShengWuTuJianDescUI(m_data->ShengWuID);
  }
  // TuJianConfig is not null here, because ShowInHandbook sets CanActive after checking it.
  TuJianNetMgr::Instance().SendRecvTuJianAward(m_data->ConfigData.TuJianConfig->ShengWuItemID,
                                               net::TuJianType::TUJIAN_TYPE_SHENGWU);
}
void ShengWuItem::OnClickActiveBtn() {
  // Sends the request alone; the button stays until the item is filled again.
  if (m_data) ShengWuNetMgr::Instance().ShengWuSvrActiveReq(m_data->ShengWuID);
}
