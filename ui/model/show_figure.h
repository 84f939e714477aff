// A figure at a place of a window: made when it is first needed, then only its model changes.
//
//   ShowFigure(*this, m_actorModel, m_tfModel, {.Model = plant->GetModelID(), .Scale = plant->PlantCfg->Scale});
#pragma once

#include "ui/model/ui_actor_widget.h"

struct Figure {
  uint32_t Model = 0;
  float Scale = 1;    // 0: as it is
  Vec2 At{};          // from the middle of the place
  int32_t Order = 0;  // above the window's; 0: as the window
};

void ShowFigure(UIWindowBase& owner, Handle<UIActorWidget>& figure, Handle<Node> place, const Figure& shown);
