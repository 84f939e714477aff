// Figures are drawn between what stands behind them and in front of them.
#pragma once

#include "engine/ui/canvas.h"
#include "ui/farm/farm_places.h"

inline void PlaceInOrder(Node& figure) {
  figure.GetOrAdd<Canvas>().SortingOrder = FarmOrderAt(figure.WorldPosition());
}
