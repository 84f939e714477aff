#include "features/events/floating_cups/cup_item.h"

#include <algorithm>
#include <cmath>

#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "engine/ui/canvas.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/style/ui_common_cfg.h"

List<CupPrize> CupPrizes() {
  const WelfareDataMgr& data = WelfareData();
  const auto& big = data.GetBigCellList();
  const auto& small = data.GetSmallCellList();
  List<CupPrize> prizes;
  const auto add = [&](uint32_t id, bool isBig, const auto& cell) {
    if (cell.BootyAwardList->AwardItemCnt == 0) return;
    prizes.push_back(
        {id, isBig, cell.ShowBootyRatio, cell.BootyAwardList, cell.ShowType, cell.ModelParam, cell.ScaleRatio});
  };
  for (size_t i = 0; i < std::max(big.size(), small.size()); ++i) {
    if (i < big.size()) add(big[i]->BigCellID, true, *big[i]);
    if (i < small.size()) add(small[i]->SmallCellID, false, *small[i]);
  }
  return prizes;
}

void QuShuiLiuShangItem::BindMemberProperty() {
  m_reward = CreateWidget<RewardItem>(m_itemReward);
  m_model = CreateWidgetByType<UIActorWidget>(m_tfModel);
}
bool QuShuiLiuShangItem::IsFigure() const {
  constexpr int32_t kFigures[] = {2, 3, 6, 7, 8};
  return std::ranges::find(kFigures, m_prize.ShowType) != std::end(kFigures);
}
void QuShuiLiuShangItem::Init(const CupPrize& prize) {
  constexpr uint32_t kBigBubbles = 597, kBubbles = 598;
  const float grows = prize.Scale - m_prize.Scale;
  for (Node* shown : {m_reward->m_go.Get(), m_tfModel.Get()})
    shown->Scale = {shown->Scale.x + grows, shown->Scale.y + grows, shown->Scale.z};
  m_prize = prize;
  const auto& first = prize.Rewards->AwardItem[0];
  m_reward->InitItem(first);
  m_reward->SetNumStr(Format("x{0}", first->AwardItemCnt));
  m_reward->m_go->SetActive(IsIcon());
  m_imgQuality->SetActive(!IsIcon());
  UISpriteHelper::SetSprite(m_imgQuality,
                            UICommonCfg::GetItemQualityImgName(BootyHelper::GetBaseShowData(*first)->Quality));
  m_tfModel->SetActive(IsFigure());
  if (IsFigure()) ShowModel();
  m_textModelNum->SetText(IsFigure() ? Format("x{0}", first->AwardItemCnt) : "");
  m_goRewardTxt->SetActive(prize.IsBig);
  CreateUIEffect(prize.IsBig ? kBigBubbles : kBubbles, m_tfQiPaoEffectRoot);
  RefreshGray();
}

// Shows the figure of the prize: a plant, the player in clothes that he could win, or a gun.
void QuShuiLiuShangItem::ShowModel() {
  constexpr int32_t kPlant = 2, kGun = 6, kPlayerOfParam = 7, kGunOfParam = 8;
  const auto reward = static_cast<uint32_t>(m_prize.Rewards->AwardItem[0]->AwardItemID);
  if (m_prize.ShowType == kPlant) {
    const auto plant = PlantTables().GetPlantConfig(static_cast<int32_t>(reward));
    if (plant) m_model->UpdateModel(static_cast<uint32_t>(plant->ModelID));
    return;
  }
  const bool isOfParam = m_prize.IsBig && m_prize.ShowType >= kPlayerOfParam && m_prize.ModelParam != 0;
  const auto item = ItemTables().GetGoodsConfig(isOfParam ? static_cast<uint32_t>(m_prize.ModelParam) : reward);
  if (!item || !CurPlayer()) return;
  const auto fashion = static_cast<uint32_t>(item->ActiveFashionID);
  const bool isGun = m_prize.ShowType == kGun || m_prize.ShowType == kGunOfParam;
  const auto body = static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType);
  isGun ? m_model->UpdateWeaponModel(body, fashion) : m_model->UpdatePlayerModel(body, fashion, 0);
}

void QuShuiLiuShangItem::RefreshGray() {
  const bool isDrawn = (IsIcon() || IsFigure()) && WelfareData().HaveDrawnThisPrize(m_prize.Id);
  UISpriteHelper::SetGray(m_imgQuality, isDrawn);
  for (Handle<Node> prize : {m_reward->m_go, m_tfModel}) UISpriteHelper::SetGray(prize, isDrawn);
  m_model->SetDummyEffectActive(!isDrawn);
  m_goGou->SetActive(isDrawn);
}
void QuShuiLiuShangItem::OnClickTipsBtn() {
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(*m_prize.Rewards->AwardItem[0]));
}

bool QuShuiLiuShangItem::Rise(uint32_t cellId) {
  if (cellId != m_prize.Id) return false;
  m_rising = 0;
  m_tfQiPaoEffectRoot->SetActive(true);
  return true;
}
// How high the cup is so many seconds after it began to rise: up, some time there, and down again.
float QuShuiLiuShangItem::Height(float seconds) {
  constexpr float kWay = 0.33f, kStay = 0.8f, kHighest = 120;
  m_rising += seconds;
  if (m_rising < kWay + kStay) return kHighest * std::min(m_rising / kWay, 1.0f);
  const float left = 1 - (m_rising - kWay - kStay) / kWay;
  if (left > 0) return kHighest * left;
  m_rising = -1;
  m_tfQiPaoEffectRoot->SetActive(false);
  GameEvent::Get<IWelfareUI>().UpCellFinish();
  return 0;
}
void QuShuiLiuShangItem::Float(Vec2 place, float seconds) {
  constexpr float kSource = 350, kWay = 1036, kFar = 0.6f, kGrows = 0.8f;
  if (m_rising >= 0) m_tfItemPos->GetRect()->Anchored = {0, Height(seconds)};
  m_go->GetRect()->Anchored = place;
  const float scale = std::abs(place.y - kSource) / kWay * kGrows + kFar;
  m_go->Scale = {scale, scale, 1};
  // It comes into sight, and fades away, where the water ends; but what is drawn is always seen.
  constexpr float kShore = 390, kFades = 90;
  const float fromShore = std::clamp((kShore - std::abs(place.x)) / kFades, 0.0f, 1.0f);
  m_go->Get<CanvasGroup>()->Alpha = m_rising >= 0 ? 1 : fromShore;
}
