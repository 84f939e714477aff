// The scene of a farm: its decorations, the animals and people who live there, and the figures that work, help and
// steal. The editor tries decorations here.
#pragma once

#include "base/dict.h"
#include "features/farm/figures/farmer.h"
#include "features/farm/figures/prisoner.h"
#include "features/farm/figures/visitor.h"
#include "features/farm/scene/thing.h"

struct FarmScene : Bound<FarmScene, FarmSceneView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;

  void ShowFarm(uint64_t owner);  // `owner` 0: the player
  void OnPageVisible();
  void OnPageHide();
  void RefreshFigures();
  Handle<Node> FirstLand() const;  // for the tutorial

 private:
  using Thing = Handle<HomeDecorationWidgetBase>;
  using Row = Ptr<const ResDef::HomeDecorationConfig>;

  void ShowAll();     // shows the decorations that stand there
  void ShowChoice();  // shows what the editor has chosen
  void ShowGuests();
  void ShowPeople();
  void ShowOnly(const Dict<int32_t, List<int32_t>>& decorations);  // by type; guests stay
  Thing Put(int32_t type, int32_t decorationID);

  void OnTry(int32_t type, Row row);
  void OnReset();
  void LiftScene(float by);
  void LowerScene() { LiftScene(0); }
  void OnFarm(uint64_t role) {
    if (role == m_owner) RefreshSoon<&FarmScene::ShowPeople>();
  }

  uint64_t m_owner = 0;
  Dict<int32_t, std::vector<Thing>> m_things;  // by HomeDecorationTypeDefine
  Handle<HomeRoleNPCWidget> m_farmer;
  Handle<HomeRoleNPCVisitWidget> m_visitor;
  Handle<HomeRoleArrestedNPCWidget> m_prisoner;
  Handle<FootPrints> m_prints;
};
