// The attributes of those who fight as windows show them: of somebody in the battle, or of a plant with the values
// that it would have there.
#pragma once

#include <string>

#include "battle/actor/actor_ref.h"
#include "battle/attr/actor_attr_data.h"

// Attributes that are only shown: numbers beyond those of the table.
enum class SpecialAttrDataType : int32_t { None = 10000, AttackRange, CurHp, TotalValidAtk, AtkSpeed };

struct BattleActorAttrShowData {
  int32_t DataType = 0;  // an attribute or a SpecialAttrDataType
  BattleCore::ActorRef Entity;
};

struct ConfigActorAttrShowData {
  int32_t DataType = 0;
  int32_t ActorID = 0;  // a plant
  const BattleCore::ActorAttrData* AttrData = nullptr;
};

struct ActorAttrText {
  std::string Name;
  std::string Value;  // empty when there is none
};

struct ActorAttrTexts {
  static ActorAttrText GetEntityAttrData(const BattleActorAttrShowData& showData);
  static ActorAttrText GetConfigActorAttrData(const ConfigActorAttrShowData& showData);
};
