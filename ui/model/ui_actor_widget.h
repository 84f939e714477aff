// The figure of a player or a monster in a window, with what it holds. It shows the pictures of its models.
#pragma once

#include "config/rows/model.h"
#include "ui/model/model_ui.h"
#include "ui/window/ui_window_widget.h"

struct OtherPlayerData;

class Clips;
class UIEffectGo;

// Where a figure stands: some of its effects are seen only there, or not there. Bits.
enum ActorEffMask : int32_t { kMaskNone = 0, kMaskRankUI = 16, kMaskTeamPlayUI = 32 };
enum ActorShowPage : int32_t { kPageAll = 0, kPlantDetailPage = 1, kEquipPage = 2 };

struct UIActorWidget : Bound<UIActorWidget, UIActorWidgetView, UIWindowWidget> {
  using RoleBodyType = ResDef::RoleBodyType;
  void BindMemberProperty() override;

  void UpdateModel(uint32_t mainModelID, uint32_t weaponID = 0);  // 0: none
  // A player in these clothes, with that gun. Clothes without a model show the common figure of a woman or a man.
  void UpdatePlayerModel(RoleBodyType bodyType, uint32_t clothID, uint32_t weaponID = 0);
  void UpdatePlayerModel(const Ref<OtherPlayerData>& playerData);
  // The player himself; 0 stands for what he wears. Nothing without a login.
  void UpdateCurPlayerModel(uint32_t clothFashionID, uint32_t weaponID);
  void UpdateMainPlayerModel() { UpdateCurPlayerModel(0, 0); }
  // Changes the gun alone, if there is a model of it for that body.
  void UpdateWeaponModel(RoleBodyType bodyType, uint32_t weaponID);

  void SetActive(bool active) { FindChild("UIModelRoot")->SetActive(active); }
  void SetSortingOrder(int32_t order);  // above the window's
  void SetModelCreateCallBack(Delegate<void()> callback) { m_modelCreateCallBack = std::move(callback); }
  bool PlayAnimation(std::string_view name, bool loop);

  // What glows and sparkles around it and its gun, by their models. A figure is cut by the masks above it like any
  // picture, and its look is its own: there is no material to change.
  void SetActorEffMask(int32_t mask);
  void SetShowPage(int32_t page);
  void SetDummyEffectActive(bool isOn);

 private:
  void PlaceWeapon();
  void ShowBody(Ptr<const ResDef::ModelConfig> model);
  void ShowEffects();
  void AddEffects(uint32_t id, Handle<Image> place);
  Clips& BodyClips();

  Ptr<const ResDef::ModelConfig> m_model;
  Ptr<const ResDef::WeaponClothModelConfig> m_weapon;
  Vec2 m_hand;  // where guns stand that ask for no other place
  int32_t m_effMask = kMaskNone;
  int32_t m_showPage = kPageAll;
  std::vector<Handle<UIEffectGo>> m_effects;
  Delegate<void()> m_modelCreateCallBack;
};
