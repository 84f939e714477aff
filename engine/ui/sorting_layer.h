// Named layers of the drawing order, the lowest first. Within a layer the sorting order decides.
#pragma once

#include <cstdint>
#include <string_view>

// The number of the layer, for sorting; 0, the layer of most things, for an unknown name.
int32_t SortingLayerOf(std::string_view name);
