/*
 * Shows a figure, a gun or a figure holding a gun, as pictures with effects on them. The player
 * methods turn body type and fashion ids into model ids, fill gaps with what is worn or with
 * defaults, and end in UpdateModel. That method keeps the rows now shown in m_model and m_weapon,
 * from which gun placement and effects are worked out. Effects are destroyed and made anew as a
 * whole whenever the model, the weapon, the mask or the page changes.
 */
#include "ui/model/ui_actor_widget.h"

#include "config/rows/fashion.h"
#include "config/rows/model.h"
#include "engine/effects/clips.h"
#include "engine/effects/vq_spine.h"
#include "engine/ui/canvas.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/other_player_data.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "ui/figure/figure_clips.h"
#include "ui/look/ui_sprite_helper.h"

namespace {
constexpr auto kCloth = ResDef::FashionType::ClothFashionType;
constexpr auto kGun = ResDef::FashionType::GunFashionType;

uint32_t Param(FuncIdDef id) { return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id)); }

uint32_t ModelOf(ResDef::RoleBodyType body, uint32_t fashion) {
  // Fashion 0 means nothing is worn and gives model 0, which callers take as "none".
  return fashion != 0 ? ModelConfigMgr::Instance().GetFashionModelId(body, fashion) : 0;
}
uint32_t GunOr(uint32_t weapon) { return weapon != 0 ? weapon : Param(FuncIdDef::DefaultGunFashionID); }
}  // namespace

// Keeps the hand's place from the layout, because PlaceWeapon overwrites it and must start from
// the same point each time.
void UIActorWidget::BindMemberProperty() { m_hand = m_imgWeapon->GetNode()->GetRect()->Anchored; }

void UIActorWidget::UpdateModel(uint32_t mainModelID, uint32_t weaponID) {
  auto model = ModelConfigMgr::Instance().GetModelConfig(mainModelID);
  auto weapon = weaponID != 0 ? ModelConfigMgr::Instance().GetWeaponModelConfig(weaponID) : nullptr;
  // A held gun and a gun alone use different pictures, and at most one of them is active.
  Handle<Image> gun = model ? m_imgWeapon : m_imgGun;
  SetActive(model || weapon);
  m_imgBody->SetActive(model != nullptr);
  m_imgWeapon->SetActive(model && weapon);
  m_imgGun->SetActive(!model && weapon);
  // Visibility is set before this return, so asking for the same model again still shows a widget
  // that was hidden. The animation isn't restarted and the callback isn't called.
  if (m_model == model && m_weapon == weapon) return;  // both are shown already
  ActAsFigure(BodyClips(), model ? model->FrameConfigFile : "");
  ShowBody(model);
  if (weapon) UISpriteHelper::SetSprite(gun, weapon->ModelFileUI);
  // PlaceWeapon and ShowEffects read these two fields, so they must be set before either is
  // called.
  m_model = model;
  m_weapon = weapon;
  if (model && weapon) PlaceWeapon();
  ShowEffects();
  if (model && !model->UIStandbyAction.empty()) PlayAnimation(model->UIStandbyAction, true);
  if (model || weapon) m_modelCreateCallBack();
}

// The figure's row says where it holds guns, the gun's row how it lies in the hand.
void UIActorWidget::PlaceWeapon() {
  const ResDef::GunModelBaseParam& held = m_model->UIGunModelBaseParam;
  const float scale = held.Scale > 0 ? held.Scale : 1;
  Node& gun = *m_imgWeapon->GetNode();
  // With 10 from the figure's row and 5 from the gun's, the gun lies 15 to the right of m_hand.
  gun.GetRect()->Anchored = m_hand + Vec2{held.OffsetX + m_weapon->UIOffsetX, held.OffsetY + m_weapon->UIOffsetY};
  gun.Rotation = Quat::FromEuler({held.RotationX, held.RotationY, held.RotationZ + m_weapon->RotateZ});
  gun.Scale = {scale, scale, scale};
}

Clips& UIActorWidget::BodyClips() { return *FindChildComponent<Clips>("UIModelRoot/Figure"); }

void UIActorWidget::ShowBody(Ptr<const ResDef::ModelConfig> model) {
  Node& root = *FindChild("UIModelRoot");
  // Without a model the scale returns to 1 and the offset to zero, so nothing of the previous
  // figure's row is left behind.
  const float scale = model && model->UIScale > 0 ? model->UIScale : 1;
  root.Scale = {scale, scale, scale};
  root.GetRect()->Anchored = model ? Vec2{model->ModelHorOffset, model->ModelVerOffset} : Vec2{};
  if (!model) return;
  // Needs both the type and a file name; a row with only one of them shows its ModelFile.
  const bool hasOwnPicture = model->ShowType != 0 && !model->UIShowModelFile.empty();
  UISpriteHelper::SetSprite(m_imgBody, hasOwnPicture ? model->UIShowModelFile : model->ModelFile);
}

void UIActorWidget::SetActorEffMask(int32_t mask) {
  // Setting the same mask again leaves the running effects alone instead of starting them over.
  if (std::exchange(m_effMask, mask) != mask) ShowEffects();
}
void UIActorWidget::SetShowPage(int32_t page) {
  if (std::exchange(m_showPage, page) != page) ShowEffects();
}
void UIActorWidget::SetDummyEffectActive(bool isOn) {
  // Reaches the effects that exist now; those that ShowEffects makes later are not touched by an
  // earlier call.
  for (Handle<UIEffectGo> effect : m_effects) effect->SetActive(isOn);
}
void UIActorWidget::ShowEffects() {
  // The list is emptied as the old effects are destroyed, so no handle to them remains when new
  // ones are added.
  for (Handle<UIEffectGo> effect : std::exchange(m_effects, {})) DestroyUIEffect(effect);
  // The id is signed in the row; testing it before the cast keeps a negative one from becoming a
  // huge id.
  if (m_model && m_model->DummyEffectID > 0) AddEffects(static_cast<uint32_t>(m_model->DummyEffectID), m_imgBody);
  if (m_weapon) AddEffects(m_weapon->ModelData.EffectID, m_model ? m_imgWeapon : m_imgGun);
}
void UIActorWidget::AddEffects(uint32_t id, Handle<Image> place) {
  using enum ResDef::FashionEffectTypeShow;
  if (id == 0) return;
  // UIType: a gun alone
  const auto kind = !m_model ? UIType : Features().IsRunningBattle() ? InBattle : OutBattle;
  for (Ptr<const ResDef::FashionKindEffectConfig> row :
       ModelConfigMgr::Instance().GetFashionKindEffectCfg(id, kind)) {
    bool isOfPage = row->EffectShowPage == 0 || (row->EffectShowPage & m_showPage) != 0;
    // The page lets a row in and the mask keeps it out. Page 0 fits everywhere, and page 2 needs
    // that bit in m_showPage; a mask of 16 drops the row as soon as m_effMask has that bit.
    if (!isOfPage || (row->EffectMask & m_effMask) != 0 || row->Path.empty()) continue;
    const Handle<Node> point = row->Dummy.empty() ? nullptr : m_go->FindBelow(row->Dummy);
    // A row that names no point, or one that isn't found, puts its effect on the picture itself.
    Handle<UIEffectGo> effect = CreateUIEffect(row->Path, point ? point : Handle<Node>(place->GetNode()));
    if (!effect) continue;
    if (row->EffectSortLayer != 0) effect->AddUIEffectSortingLayer(row->EffectSortLayer);
    effect->m_GoObj()->SetPosition({row->ModelHorOffset, row->ModelVerOffset, 0});
    if (row->Scale > 0) effect->m_GoObj()->Scale = {row->Scale, row->Scale, row->Scale};
    m_effects.push_back(effect);
  }
}

void UIActorWidget::UpdatePlayerModel(RoleBodyType bodyType, uint32_t clothID, uint32_t weaponID) {
  uint32_t model = ModelOf(bodyType, clothID);
  bool isMan = bodyType == RoleBodyType::ROLE_BODY_MALE;
  // Also reached when the cloth has no model for this body. Any body type but the male one takes
  // the female default.
  if (model == 0) model = Param(isMan ? FuncIdDef::DefaultMaleModelID : FuncIdDef::DefaultFemaleModelID);
  // Weapon 0 becomes the default gun. If the gun has no model for this body, the figure is shown
  // without one.
  UpdateModel(model, ModelOf(bodyType, GunOr(weaponID)));
}

void UIActorWidget::UpdatePlayerModel(const Ref<OtherPlayerData>& playerData) {
  if (!playerData) return;
  const PlayerFashionData& fashions = *playerData->FashionData;
  UpdatePlayerModel(static_cast<RoleBodyType>(playerData->BodyType),
                    fashions.GetWearingFashionIdByFashionType(kCloth),
                    fashions.GetWearingFashionIdByFashionType(kGun));
}

void UIActorWidget::UpdateCurPlayerModel(uint32_t clothFashionID, uint32_t weaponID) {
  const Ref<PlayerData>& player = CurPlayer();
  if (!player) return;
  const PlayerFashionData& fashions = *player->FashionData;
  // 0 asks for what the player wears now; if that is 0 too, UpdatePlayerModel takes the default.
  if (clothFashionID == 0) clothFashionID = fashions.GetWearingFashionIdByFashionType(kCloth);
  if (weaponID == 0) weaponID = fashions.GetWearingFashionIdByFashionType(kGun);
  UpdatePlayerModel(static_cast<RoleBodyType>(player->BodyType), clothFashionID, weaponID);
}

void UIActorWidget::UpdateWeaponModel(RoleBodyType bodyType, uint32_t weaponID) {
  uint32_t model = ModelOf(bodyType, GunOr(weaponID));
  // A gun without a model for this body leaves the present figure as it is. Otherwise main model 0
  // hides the body and the gun is shown alone.
  if (model != 0) UpdateModel(0, model);
}

// The group is added once and reused, so later calls just change its order.
void UIActorWidget::SetSortingOrder(int32_t order) { m_go->GetOrAdd<SortingGroup>().SortingOrder = order; }

bool UIActorWidget::PlayAnimation(std::string_view name, bool loop) {
  Clips& body = BodyClips();
  return VqSpine::PlayAnimationUIGraphic(body.GetNode(), FigureClip(body, name), loop, false);
}
