#include "features/challenges/mini_game/main_ui.h"

#include <algorithm>

#include "base/format.h"
#include "client/mini_games/mini_game_play.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "ui/look/price_look.h"
#include "ui/window/ui_sys.h"

namespace MiniGame_10 {

static constexpr int32_t kPrice = 15;  // of other plants, in sun

void MainUI::OnCreate() {
  SetFit(m_rectContent, true, 0, true);
  m_textPrice->SetText(std::to_string(kPrice));
  Game::RegisterEvent<GameInitEvent, &MainUI::OnGameInit>(this);
  Game::RegisterEvent<PlantInitEvent, &MainUI::RefreshPlant2Select>(this);
  Game::RegisterEvent<PlantReMoveEvent, &MainUI::AddPlant2Select>(this);
  Game::RegisterEvent<GameStartEvent, &MainUI::OnGameStart>(this);
  Game::RegisterEvent<PlantPlaceEvent, &MainUI::OnPlantPlace>(this);
  Game::RegisterEvent<BossModeEvent, &MainUI::OnBossMode>(this);
  using Show = Delegate<void(int32_t)>;
  GameLogic& logic = Game::Get<GameLogic>();
  logic.nextWaveTime.Register(Show::Of<&MainUI::SetReadyTime>(this));
  logic.sunCount.Register(Show::Of<&MainUI::SetSunCount>(this));
  logic.currentWave.Register(Show::Of<&MainUI::SetCurrentWave>(this));
  logic.monsterTotalCount.Register(Show::Of<&MainUI::SetMonsterCount>(this));

  auto& field = *m_rectField->Get<EventTrigger>();
  field.Down.Add<&MainUI::OnPress>(this);
  field.Drag.Add<&MainUI::OnMove>(this);
  field.Up.Add<&MainUI::OnRelease>(this);
  field.Click.Add(
      Delegate<void(const PointerEvent&)>::Fn(this, [](const PointerEvent&) {}));  // or drags would end presses
}

void MainUI::OnVisible() {
  VqMiniGamePlay::Host().PlayBgm("MiniGame_10/AudioClip/battleBgm");
  m_btnImmediate->SetActive(true);
}

void MainUI::OnHidden() {
  Pause(false);  // the result may come while he has paused
}

// The fight stands still while the screen takes no taps because the line is fetched back. After the question about
// it, which has hidden the field, the player goes on himself.
void MainUI::OnUpdate() {
  m_offer.Update();
  const GameLogic& logic = Game::Get<GameLogic>();
  if (logic.CanDrag() && UISys::Mgr().GetUIWindowByType("Tip_NetDisconn")) Pause(true);
  const bool isBarred = logic.IsInBattle && UISys::Mgr().GetUIWindowByType("WaitingUI");
  if (!logic.isPause && isBarred != (Clock::Scale() == 0)) Clock::SetScale(isBarred ? 0 : 1);
}

// --- what is told

void MainUI::OnGameInit(const GameInitEvent& event) {
  totalWave = event.WaveCount;
  isBossMode = false;
  m_textWave->SetText(std::to_string(event.WaveCount));
  m_textSun->SetText(std::to_string(event.SunCount));
  m_textReady->SetText(std::to_string(event.ReadyTime));
}

void MainUI::SetReadyTime(int32_t time) {
  m_textReady->SetText(isBossMode ? Format("Boss剩余挑战时间\n{0}", time) : Format("距离下一波:{0}", time));
}
void MainUI::SetSunCount(int32_t sunCount) {
  ShowPayable(*m_textPrice, sunCount >= kPrice);
  m_textSun->SetText(std::to_string(sunCount));
}
void MainUI::SetMonsterCount(int32_t count) { m_textEnemyCount->SetText(Format("{0}/60", count)); }
void MainUI::SetCurrentWave(int32_t wave) { m_textWave->SetText(Format("{0}/{1}", wave, totalWave)); }

// --- buttons

// What he holds goes back at once: while the room of his team hides the fight, it wouldn't hear that he lets go.
void MainUI::Pause(bool isPaused) {
  Clock::SetScale(isPaused ? 0 : 1);
  m_goStopMask->SetActive(isPaused);
  Game::Get<GameLogic>().isPause = isPaused;
  EndDrags(true);
  for (const Handle<PlantItem>& card : m_cards) card->EndDrag();
}

void MainUI::OnClickQuitBtn() { Game::Get<GameLogic>().QuitGame(); }

void MainUI::OnClickImmediateBtn() {
  Game::Get<GameLogic>().nextWaveTime.Set(0);
  Game::Get<GameLogic>().readyTime.Set(0);
  m_btnImmediate->SetActive(false);
}

void MainUI::OnClickRefreshPlantsBtn() {
  if (m_offer) return;  // he hasn't seen yet what lies in the bar now
  const auto isHeld = [](const Handle<PlantItem>& card) { return card->IsHeld(); };
  if (std::ranges::any_of(m_cards, isHeld)) return;  // his other hand is about to plant it
  if (!Game::Get<GameLogic>().CostSun(kPrice)) return SlideIn(m_goTips);
  Game::Get<PlantManager>().RefreshPlants();
}

// --- the bar

PlantItem& MainUI::AddCard(const Ref<PlantData>& plant) {
  m_cards.push_back(CreateWidgetByPrefab<PlantItem>(m_itemPlant, m_tfPlantRoot));
  m_cards.back()->Init(plant, *this);
  m_offer.Restart();
  return *m_cards.back();
}

void MainUI::RemoveCard(PlantItem& card) {
  std::erase(m_cards, Handle<PlantItem>(&card));
  card.Destroy();
}

void MainUI::RefreshPlant2Select(const PlantInitEvent& event) {
  for (const Handle<PlantItem>& card : std::exchange(m_cards, {})) card->Destroy();
  for (const Ref<PlantData>& plant : event.plantDatas) {
    if (plant) AddCard(plant).m_go->SetPosition({0, 0, 0});
  }
  RefreshMenuUI();
}

void MainUI::AddPlant2Select(const PlantReMoveEvent& event) {
  AddCard(event.plantData);
  RefreshMenuUI();
}

// Two or three cards stand in the middle, more share the whole bar.
void MainUI::RefreshMenuUI() {
  constexpr float kSeconds = 0.5f;
  const auto count = static_cast<int32_t>(m_cards.size());
  const int32_t step = count > 3 ? 600 / count : 200;
  const int32_t first = count > 3 ? -300 : -100 * (count - 1);
  for (int32_t i = 0; i < count; ++i) {
    const Vec3 place(static_cast<float>(first + step * i), 0);
    Tween::MoveLocal(m_cards[static_cast<size_t>(i)]->m_go.Get(), place, kSeconds).Start();
  }
  Game::Get<TileMapManager>().CleanMixEffect();  // a card that is gone can't be merged any more
  CheckMenuMixAble();
}

void MainUI::CheckMenuMixAble() {
  for (const Handle<PlantItem>& card : m_cards) {
    const bool hasEqual = std::ranges::any_of(m_cards, [&](const Handle<PlantItem>& other) {
      return other != card && other->plantData->IsSameAs(*card->plantData);
    });
    if (hasEqual) card->SetMixAble(true);
  }
}

void MainUI::RefreshPlantItemMixAble() {
  for (const Handle<PlantItem>& card : m_cards) card->CheckMixAble();
}

// --- the field

void MainUI::OnPress(const PointerEvent& event) {
  if (!m_pressed.empty() || !Game::Get<GameLogic>().CanDrag()) return;
  m_finger = event.Finger;
  m_pressed = Game::Get<TileMapManager>().Plants();
  for (const Handle<DraggablePlant>& plant : m_pressed) plant->StartDragging(FieldPoint(event));
}

void MainUI::OnMove(const PointerEvent& event) {
  if (event.Finger != m_finger || !Game::Get<GameLogic>().CanDrag()) return;
  for (const Handle<DraggablePlant>& plant : m_pressed) {
    if (plant) plant->Drag(FieldPoint(event));
  }
}

void MainUI::OnRelease(const PointerEvent& event) {
  if (event.Finger == m_finger) EndDrags(!Game::Get<GameLogic>().CanDrag());
}

void MainUI::EndDrags(bool isRefused) {
  for (const Handle<DraggablePlant>& plant : std::exchange(m_pressed, {})) {
    if (plant) plant->EndDragging(isRefused);
  }
}

}  // namespace MiniGame_10
