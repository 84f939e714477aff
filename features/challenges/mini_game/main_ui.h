// The screen of a fight: what the player has and what comes, the bar with the plants that he may place, and the
// field behind it all, on which he moves them.
#pragma once

#include "engine/ui/just_seen.h"
#include "features/challenges/mini_game/game_events.h"
#include "features/challenges/mini_game/mini_game_ui.h"
#include "features/challenges/mini_game/ui_manager.h"
#include "ui/window/ui_event_item.h"

namespace MiniGame_10 {

class DraggablePlant;
struct MainUI;

// The point of the field that lies under the finger.
Vec3 FieldPoint(const PointerEvent& event);

// A plant in the bar.
struct PlantItem : Bound<PlantItem, PlantItemView, UIEventItem<PlantItem>> {
  void Init(const Ref<PlantData>& plant, MainUI& screen);
  void CheckMixAble();  // whether it can be merged with a plant on the field
  void SetMixAble(bool isAble) { m_goMixAble->SetActive(isAble); }
  void EndDrag();  // the card is in the bar again
  bool IsHeld() const { return static_cast<bool>(dragPreview); }
  void OnDestroy() override;

  Ref<PlantData> plantData;

 private:
  void OnBeginDrag(Handle<PlantItem>, const PointerEvent& event);
  void OnDrag(Handle<PlantItem>, const PointerEvent& event);
  void OnEndDrag(Handle<PlantItem>, const PointerEvent& event);

  Handle<MainUI> m_screen;
  int64_t m_finger = 0;  // the one that drags the card
  Handle<Node> dragPreview;
  List<Handle<DraggablePlant>> mixAblePlants;
};

struct MainUI : Bound<MainUI, MainUIView, UIBase> {
  void OnCreate() override;
  void OnVisible() override;
  void OnHidden() override;
  void OnUpdate() override;

  void OnClickBackBtn() { Pause(true); }  // the back key, too; pressed again, it goes on
  void OnClickCloseBtn() { Pause(false); }
  void OnClickQuitBtn();
  void OnClickImmediateBtn();
  void OnClickRefreshPlantsBtn();

  void RefreshPlantItemMixAble();  // after the plants on the field have changed
  void RemoveCard(PlantItem& card);
  void OnRefused() { m_offer.Restart(); }  // a card is back that he believes to be planted

 private:
  void OnGameInit(const GameInitEvent& event);
  void OnGameStart(const GameStartEvent&) { m_btnImmediate->SetActive(false); }
  void OnBossMode(const BossModeEvent&) { isBossMode = true; }
  void RefreshPlant2Select(const PlantInitEvent& event);
  void AddPlant2Select(const PlantReMoveEvent& event);
  void OnPlantPlace(const PlantPlaceEvent&) { RefreshMenuUI(); }

  void SetReadyTime(int32_t time);
  void SetSunCount(int32_t sunCount);
  void SetMonsterCount(int32_t count);
  void SetCurrentWave(int32_t wave);

  void Pause(bool isPaused);
  PlantItem& AddCard(const Ref<PlantData>& plant);
  void RefreshMenuUI();
  void CheckMenuMixAble();

  void OnPress(const PointerEvent& event);
  void OnMove(const PointerEvent& event);
  void OnRelease(const PointerEvent& event);
  void EndDrags(bool isRefused);

  std::vector<Handle<PlantItem>> m_cards;
  List<Handle<DraggablePlant>> m_pressed;  // the plants that the first finger has pressed
  int64_t m_finger = 0;
  int32_t totalWave = 0;
  bool isBossMode = false;
  JustSeen m_offer;  // what has come into the bar
};

}  // namespace MiniGame_10
