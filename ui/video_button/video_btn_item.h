// The small button that plays a video of what skills look like: those of a plant, or of an item. It is hidden when
// there is none to play.
#pragma once

#include "base/list.h"
#include "ui/video_button/video_button_ui.h"
#include "ui/window/ui_event_item.h"

struct PlantData;

struct VideoBtnItem : Bound<VideoBtnItem, VideoBtnItemView, UIEventItem<VideoBtnItem>> {
  void OnCreate() override;

  // A plant set here is played even if a path is set, too.
  void InitPlantID(int32_t plantID);  // a plant of the player
  void InitPlantData(const Ref<PlantData>& plantData);
  void InitGoodsID(int32_t goodID, List<int32_t> skillIdList);  // an unknown item changes nothing
  void InitVideoPath(std::string_view videoPath, List<int32_t> skillIdList);
  void UpdateUI() { Show(GetCanShow()); }
  bool GetCanShow() const;

 private:
  void OnClickVideo(Handle<VideoBtnItem>);

  std::string m_videoPath;
  List<int32_t> m_skillIdList;
  Ref<PlantData> m_plantData;
};
