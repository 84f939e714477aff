/*
 * Keeps a plant or a video path, shows the button if one of them can be played, and sends the
 * matching event on a click. The setters store their source and then call UpdateUI. Setting one
 * source leaves the other in place, so a button that goes from a plant to a path needs
 * InitPlantData(nullptr) as well.
 */
#include "ui/video_button/video_btn_item.h"

#include "config/rows/goods.h"
#include "core/package/mini_game_lib.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/item_config_mgr.h"

void VideoBtnItem::OnCreate() {
  BindClickEvent<&VideoBtnItem::OnClickVideo>(this);
  UpdateUI();
}

void VideoBtnItem::InitPlantID(int32_t plantID) {
  // Without a current player the plant is cleared, and a path set earlier decides whether the
  // button shows.
  InitPlantData(CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plantID) : nullptr);
}
void VideoBtnItem::InitPlantData(const Ref<PlantData>& plantData) {
  m_plantData = plantData;
  UpdateUI();
}
void VideoBtnItem::InitGoodsID(int32_t goodID, List<int32_t> skillIdList) {
  auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(goodID));
  // An item with an empty path still replaces the old path, which hides the button unless a plant
  // is set.
  if (goods) InitVideoPath(goods->VideoPath, std::move(skillIdList));
}
void VideoBtnItem::InitVideoPath(std::string_view videoPath, List<int32_t> skillIdList) {
  m_videoPath = videoPath;
  m_skillIdList = std::move(skillIdList);
  UpdateUI();
}

// Some hosts of mini games play no videos.
bool VideoBtnItem::GetCanShow() const {
  bool hasVideo = m_plantData || !m_videoPath.empty();
  return hasVideo && !MiniGameLib::IsDyGame() && !MiniGameLib::IsHWGame();
}

void VideoBtnItem::OnClickVideo(Handle<VideoBtnItem>) {
  if (!GetCanShow()) return;
  const ICommUI& windows = GameEvent::Get<ICommUI>();
  if (m_plantData) return windows.ShowPlantSkillVideoUI(m_plantData);
  windows.ShowCommonSkillVideoUI(m_videoPath, MakeRef<Boxed<List<int32_t>>>(m_skillIdList));
}
