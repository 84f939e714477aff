#include "features/challenges/mini_game/weapon_manager.h"

#include "core/resources/vq_resources.h"
#include "engine/frame/clock.h"
#include "features/challenges/mini_game/config_table.h"
#include "features/challenges/mini_game/game.h"

namespace MiniGame_10 {

void WeaponManager::Init() {
  for (const Ref<WeaponConfig>& weapon : ReadTable<WeaponConfig>("WeaponConfig")) {
    if (!weaponConfigDict.Add(weapon->WeaponID, weapon))
      throw GameError(Format("two weapons {0}", weapon->WeaponID));
  }
}

void WeaponView::SetWeapon(int32_t weaponId) {
  const Ref<WeaponConfig> weapon = Game::Get<WeaponManager>().GetWeaponConfig(weaponId);
  if (!weapon) return;
  const auto shapes =
      VqResources::LoadResourceAsset<GameObjectAsset>("MiniGame_10/Weapon/" + std::to_string(weaponId));
  if (!shapes) return;
  weaponObj = shapes->Template->Clone(GetNode());
  weaponObj->SetPosition({0, 0, 0.1f});
  const Vec3 middle = weaponObj->WorldPosition();
  for (Node* shape : weaponObj->Children()) {
    shape->SetWorldPosition(middle + Normalized(shape->WorldPosition() - middle) * (weapon->ColliderWidth + 1));
  }
}

void WeaponView::SetWeaponActive(bool active) {
  if (weaponObj) weaponObj->SetActive(active);
}

const std::vector<Node*>& WeaponView::Shapes() const {
  static const std::vector<Node*> kNone;
  return weaponObj && weaponObj->ActiveSelf() ? weaponObj->Children() : kNone;
}

void WeaponView::Update() {
  if (!weaponObj) return;
  weaponObj->Rotation = weaponObj->Rotation * Quat::FromEuler({0, 0, 360 / rotationTime * Clock::Delta()});
}

}  // namespace MiniGame_10
