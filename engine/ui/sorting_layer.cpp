#include "engine/ui/sorting_layer.h"

#include <iterator>

namespace {
constexpr std::string_view kLayers[] = {
    "Default",   "DefaultActorBottom", "DefaultActor",        "DefaultActorTop", "PlayActorBottom",
    "PlayActor", "PlayActorTop",       "FlyActorBottomLayer", "FlyActorLayer",   "FlyActorTopLayer"};
}

int32_t SortingLayerOf(std::string_view name) {
  for (size_t i = 0; i < std::size(kLayers); ++i) {
    if (kLayers[i] == name) return static_cast<int32_t>(i);
  }
  return 0;
}
