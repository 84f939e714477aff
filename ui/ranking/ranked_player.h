// Somebody who stands in a ranking: his name there, and what a tap on him opens.
#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace net {
struct CSRoleBaseShowData;
}

// Leagues stand in rankings, too: under their emblem.
struct RankedLeague {
  int32_t Flag = 0, Totem = 0, Level = 0;
};

// The texts of taps that open no card; 0: nothing happens.
struct RankedTips {
  int32_t Own = 20200001;  // the player himself
  int32_t Robot = 0;       // who fills up a young ranking
};
// A tap on somebody in a ranking: opens his card, or shows the tip for him. True when the card opens.
bool ShowRankedPlayer(const net::CSRoleBaseShowData& player, RankedTips tips = {});

// Of the plants that fight for somebody, only those that the player has himself can be looked at.
void ShowOwnPlant(uint32_t plant);
// They stand side by side in that width: many are smaller than usual.
void FitPlants(Node& row, size_t count, float usualScale, float width);

// Shows the value that has earned somebody his place. Without an icon the value stands in the middle.
void ShowValueOf(Handle<Image> icon, Handle<Text> text, const std::string& value, const std::string& iconName);

bool SpansServers(int32_t rankId);
// With the number of his server in rankings of several.
std::string RankedName(const net::CSRoleBaseShowData& player, bool showsServer);
