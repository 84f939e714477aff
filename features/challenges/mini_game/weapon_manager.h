// The weapons of the small game: shapes that circle round their plant.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

namespace MiniGame_10 {

struct WeaponConfig : RefCounted {
  int32_t WeaponID = 0;
  std::string WeaponName;
  int32_t WeaponCount = 0;
  float WeaponSpeed = 0;
  std::string WeaponIcon;
  float ColliderWidth = 0;  // how far from the plant's edge the weapon circles
  float ColliderHeight = 0;
  int32_t ShowCollider = 0;

  static void Columns(auto&& column) {
    column("WeaponID", &WeaponConfig::WeaponID);
    column("WeaponName", &WeaponConfig::WeaponName);
    column("WeaponCount", &WeaponConfig::WeaponCount);
    column("WeaponSpeed", &WeaponConfig::WeaponSpeed);
    column("WeaponIcon", &WeaponConfig::WeaponIcon);
    column("ColliderWidth", &WeaponConfig::ColliderWidth);
    column("ColliderHeight", &WeaponConfig::ColliderHeight);
    column("ShowCollider", &WeaponConfig::ShowCollider);
  }
};

class WeaponManager {
 public:
  void Init();
  Ref<WeaponConfig> GetWeaponConfig(int32_t weaponID) const { return weaponConfigDict.Get(weaponID); }

 private:
  Dict<int32_t, Ref<WeaponConfig>> weaponConfigDict;
};

// The weapon of one plant on the field.
class WeaponView : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"seconds", &WeaponView::rotationTime}); }
  float rotationTime = 2;  // of one turn

  // 0 and unknown weapons: none.
  void SetWeapon(int32_t weaponId);
  void SetWeaponActive(bool active);
  // The shapes that hit monsters; none while the weapon is hidden.
  const std::vector<Node*>& Shapes() const;

  void Update() override;

 private:
  Handle<Node> weaponObj;
};

}  // namespace MiniGame_10
