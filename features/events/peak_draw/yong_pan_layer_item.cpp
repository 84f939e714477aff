#include "base/format.h"
#include "core/util/vq_zunda_util.h"
#include "features/events/peak_draw/pages.h"
#include "features/events/peak_draw/yong_pan_data_mgr.h"
#include "proto/item.h"
#include "proto/peak_draw.h"
#include "ui/effect/replay.h"

void YongPanLayerItem::BindMemberProperty() {
  constexpr int32_t kStepSound = 266;
  m_cells = CreateWidget<SpinCells>(m_tfSlots);
  m_cells->StepSound = kStepSound;
}

void YongPanLayerItem::Refresh(int32_t layer, int32_t topLayer) {
  const auto& data = YongPanData();
  m_layer = layer;
  m_textLayer->SetText(Format("{0}", layer));
  const bool isChosen =
      layer == topLayer && data.CurSelect && data.YongPanData && data.YongPanData->OptionalBootyCnt > 0;
  std::vector<SpinPrize> prizes;
  for (const auto& slot : data.GetOneLayerCfg(static_cast<uint32_t>(layer))) {
    const auto choice = isChosen                        ? data.CurSelect
                        : slot->OptionalBootyCfgCnt > 0 ? slot->OptionalBootyCfgList[0]
                                                        : nullptr;
    const bool hasPrize = choice && choice->BootyAwardList->AwardItemCnt > 0;
    prizes.push_back({.Reward = hasPrize ? choice->BootyAwardList->AwardItem[0] : nullptr,
                      .IsBig = slot->IsEnterNext == 1,
                      .MovingFrame = true});
  }
  m_getRewardGo.clear();
  m_cells->Show(prizes, m_itemSlot);
}

void YongPanLayerItem::SetWheelTurning(int32_t target, Delegate<void()> onEnd) {
  constexpr int32_t kAnywhere = 10;
  const auto cells = static_cast<int32_t>(m_cells->Cells().size());
  m_cells->Run(FloorLaps(cells, VqZundaUtil::RandomRangeInt(0, kAnywhere), target), std::move(onEnd));
}

void YongPanLayerItem::PlayGetEff(int32_t slot) {
  constexpr uint32_t kWon = 344;
  const auto place = static_cast<size_t>(slot);
  if (slot < 0 || place >= m_cells->Cells().size()) return;
  m_getRewardGo.resize(m_cells->Cells().size());
  Replay(m_getRewardGo[place], kWon, m_cells->Cells()[place]->m_tfWon);
}
void YongPanLayerItem::PlayGetEff() {
  for (size_t i = 0; i < m_cells->Cells().size(); ++i) PlayGetEff(static_cast<int32_t>(i));
}
void YongPanLayerItem::HideEff() {
  for (const auto& effect : m_getRewardGo) {
    if (effect) effect->SetActive(false);
  }
}
