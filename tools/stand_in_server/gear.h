// Pieces of gear, for pages that change them.
#pragma once

#include <map>
#include <vector>

#include "base/ref.h"
#include "proto/item.h"
#include "tools/stand_in_server/game_server.h"

namespace ResDef {
struct EquipConfig;
}

namespace stand_in {

// A piece in the bag or worn; raises when the player has no such piece.
Ref<net::CSItemData> PieceOf(GameServer& server, uint32_t gid);
// The piece's row in the tables; raises when they don't know it.
const ResDef::EquipConfig& GearRow(const net::CSItemData& item);
// Whether the piece has that hole, and it is open for this kind of stone.
bool CanHold(const net::CSItemData& item, uint32_t hole, int32_t stoneType);
// Gives to a piece what was done for the one before it: levels, stars and stones, if it has less of them. Returns
// the stones that fit into neither.
std::vector<uint32_t> PassOn(net::CSItemData& before, net::CSItemData& item);

// All that a piece gives, by attribute.
void AddWorth(const net::CSItemData& item, std::map<int32_t, float>& attributes);
// What the attributes add to the player's strength.
uint32_t StrengthOf(const std::map<int32_t, float>& attributes);

// Makes a piece that nobody has worn yet, with all extra attributes that its quality has.
void MakeGear(net::CSItemData& item, int32_t quality, int32_t prefix = 1);
// Adds the extra attributes that the piece lacks, of those that its grade may get.
void AddExtras(const net::CSItemData& item, net::CSExtraAttrData& extras);

// Adds a piece as a reward for a player of that level; the better it is, the rarer.
void AddGear(net::CSBootyAwardList& rewards, uint32_t level);

// Fills in the gear that a player of that level wears.
void Dress(net::CSEquipData& gear, uint32_t level);

}  // namespace stand_in
