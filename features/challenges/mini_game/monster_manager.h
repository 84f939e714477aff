// The monsters of the small game, and which of them are hit.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "features/challenges/mini_game/contacts.h"
#include "features/challenges/mini_game/monster_movement.h"

namespace MiniGame_10 {

struct MonsterData : RefCounted {
  int32_t MonsterID = 0;
  int32_t ModelID = 0;
  std::string Name;
  int32_t MonsterType = 0;  // 3: a boss
  int32_t MaxHP = 0;
  int32_t ShowHealBar = 0, HealBarCount = 0;
  float MoveSpeed = 0;  // units a second

  static void Columns(auto&& column) {
    column("MonsterID", &MonsterData::MonsterID);
    column("ModelID", &MonsterData::ModelID);
    column("Name", &MonsterData::Name);
    column("MonsterType", &MonsterData::MonsterType);
    column("MaxHP", &MonsterData::MaxHP);
    column("ShowHealBar", &MonsterData::ShowHealBar);
    column("HealBarCount", &MonsterData::HealBarCount);
    column("MoveSpeed", &MonsterData::MoveSpeed);
  }
};

// How monsters look. Only the size differs from one model to the next.
struct ModelConfig : RefCounted {
  int32_t ModelId = 0;
  float NormalScale = 0;

  static void Columns(auto&& column) {
    column("ModelId", &ModelConfig::ModelId);
    column("NormalScale", &ModelConfig::NormalScale);
  }
};

class MonsterManager {
 public:
  void Init();
  void CreatMonster(int32_t monsterID, float hpFac);
  void CleanMonster();
  // Once a frame, when everything has moved.
  void TakeHits();

 private:
  Dict<int32_t, Ref<MonsterData>> monsters;
  Dict<int32_t, Ref<ModelConfig>> modelConfigs;
  List<Handle<MonsterMovement>> m_all;  // on the field
  Contacts m_contacts;
  List<int32_t> m_attacks;  // the attack of each shape in m_contacts
};

}  // namespace MiniGame_10
