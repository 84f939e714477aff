#include "config/rows/goods.h"
#include "config/rows/nature_call.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "engine/motion/tween.h"
#include "features/plants/nature_call/nature_call_page.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/summons/nature_call.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/nature_call.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

static constexpr int32_t kTimes = 21001262, kOf = 21001133;

void NatureCallItem::RefreshUI(const Entry& entry) {
  Plant = entry;
  auto row = PlantTables().GetPlantConfig(entry->PlantID);
  if (!CurPlayer() || !row) return;
  const auto quality = static_cast<int32_t>(row->Quality);
  const bool isGone = entry->IsDraw == 1;
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetNatureCallQualityBGImgName(quality));
  UISpriteHelper::SetSprite(m_imgDiZuo,
                            isGone ? "scy_shuzhuang_a" : UICommonCfg::GetNatureCallQualityDZImgName(quality));
  m_goGot->SetActive(isGone);
  m_tfQualityBjEffNode2->SetActive(!isGone);
  m_tfQualityQjEffNode2->SetActive(!isGone);
  ShowGrowth();
  RefreshChipCnt(NatureCallData().Rate);
  MakeEffects(quality);
  ShowFigure(*this, m_actorModel, m_tfModel, {.Model = static_cast<uint32_t>(row->ModelID)});
  if (m_actorModel) m_actorModel->m_imgBody->Tint = isGone ? "9d9da9"_rgb : "ffffff"_rgb;
}

// Shows that the plant is new, or how far it is to its next level.
void NatureCallItem::ShowGrowth() {
  const Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(Plant->PlantID);
  const bool isGone = Plant->IsDraw == 1, isOwned = plant && plant->IsActive;
  m_goNew->SetActive(!isGone && !isOwned);
  m_goProcess->SetActive(!isGone && isOwned);
  if (isGone || !isOwned) return;
  m_textLv->SetText(std::to_string(plant->PlantLevel));
  auto next = plant->GetUpLvCostConfigByLevel();
  m_sliderPro->SetActive(next != nullptr);
  if (!next) return;
  const auto needs = static_cast<uint32_t>(next->LvUpChipNum);
  m_sliderPro->SetValue(needs == 0 ? 0 : static_cast<float>(plant->ChipNum) / static_cast<float>(needs));
  m_textPro->SetText(G::R(kOf, plant->ChipNum, needs));
}

void NatureCallItem::RefreshChipCnt(uint32_t rate) {
  constexpr float kSeconds = 0.6f;
  const int32_t chips = Plant->ChipCnt * static_cast<int32_t>(rate);
  Tween::Cancel(m_textCount->GetNode());
  Tween::Value(m_textCount->GetNode(), static_cast<float>(m_oldChip), static_cast<float>(chips), kSeconds,
               Delegate<void(float)>::Fn(
                   this, [this](float now) { m_textCount->SetText(G::R(kTimes, static_cast<int32_t>(now))); }))
      .Start();
  m_oldChip = chips;
}

// Makes the glows behind and before the plant: some shine while the light is on it, others always. Only upper
// qualities have them.
void NatureCallItem::MakeEffects(int32_t quality) {
  if (std::exchange(m_quality, quality) == quality) return;
  for (Handle<UIEffectGo> effect : m_effects) DestroyUIEffect(effect);
  m_effects = {CreateUIEffect(EffectNatureCallBaoDian, m_tfBaoDianEffNode)};
  constexpr int32_t kBlue = 3, kOrange = 5;
  if (quality < kBlue || quality > kOrange) return;
  const auto step = static_cast<uint32_t>(quality - kBlue) * 2;
  m_effects.push_back(CreateUIEffect(EffectNatureCallQualityBjLan + step, m_tfQualityBjEffNode));
  m_effects.push_back(CreateUIEffect(EffectNatureCallQualityQjLan + step, m_tfQualityQjEffNode));
  m_effects.push_back(CreateUIEffect(EffectNatureCallQualityBjLan2 + step, m_tfQualityBjEffNode2));
  m_effects.push_back(CreateUIEffect(EffectNatureCallQualityQjLan2 + step, m_tfQualityQjEffNode2));
}
void NatureCallItem::SetSelectAnim(bool isLit) {
  m_tfQualityBjEffNode->SetActive(isLit);
  m_tfQualityQjEffNode->SetActive(isLit);
}

void NatureCallLuckItem::Refresh(const ResDef::NatureCallLuckyRoundConfig& row) {
  m_textLuckValue->SetText(std::to_string(row.LuckyValue));
  UISpriteHelper::SetSprite(m_imgIcon,
                            UICommonCfg::GetNatureCallQualityBGImgName(static_cast<int32_t>(row.Quality)));
}

void NatureCallRateItem::SetSelect(bool isSelected) {
  m_textMutiple->SetText(G::R(kTimes, EventParam1<uint32_t>()));
  m_textMutiple->Tint = isSelected ? "7d4712"_rgb : "bfba61"_rgb;
  m_goSelect->SetActive(isSelected);
  m_goLock->SetActive(isSelected && NatureCallData().DrawTimes > 0);
}
