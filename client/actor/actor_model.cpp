#include "client/actor/actor_model.h"

#include <utility>

#include "client/effect/effect_sys.h"
#include "core/resources/vq_resources.h"
#include "core/util/vq_zunda_util.h"
#include "engine/draw/shapes.h"
#include "engine/effects/clips.h"
#include "engine/motion/tween.h"
#include "engine/ui/sprite.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/figure/figure_clips.h"
#include "ui/style/house.h"

namespace {

constexpr char kFigure[] = "Model/Actor/Figure";
const Vec3 kHand{0.3f, 0.35f, 0};
constexpr int32_t kOnePicture = 2;  // a ShowType: a single picture, which doesn't move

float PositiveOrOne(float value) { return value > 0 ? value : 1; }

Color OutlineColor() {
  constexpr int32_t kOutlineOfModels = 20000084;
  return ReadColor(G::R(kOutlineOfModels));
}

}  // namespace

Node* ActorModel::Part(ModelType type) const {
  if (!m_figure) return nullptr;
  switch (type) {
    case ModelType::WeaponModelType: return m_figure->Find("Body/Weapon");
    case ModelType::ActorShadowModelType: return m_figure->Find("Shadow");
    default: return m_figure->Find("Body/Main");
  }
}
Sprite* ActorModel::Main() const {
  const Node* part = Part(ModelType::MainModelType);
  return part ? part->Get<Sprite>() : nullptr;
}

void ActorModel::RefreshModelInfo(uint32_t mainModelID, uint32_t weaponID) {
  m_config = ModelConfigMgr::Instance().GetModelConfig(mainModelID);
  if (!m_config) return;
  if (!m_figure) m_figure = VqResources::AllocGameObject(kFigure, GetNode());
  if (!m_figure) return;
  m_clips = m_figure->Find("Body")->Get<Clips>();
  m_home = m_config->ShowType == kOnePicture
               ? Vec3()
               : Vec3(m_config->BattleModelHorOffset, m_config->BattleModelVerOffset);
  m_figure->SetPosition(m_home);
  DressAsAlive();
  Main()->Colors = {};  // the last model may have changed the colours
  m_color = m_shade = {};
  if (m_config->OutLineWidth > 0) SetOutLine(m_config->OutLineWidth);
  PlaceShadow();
  EndSparkles();
  ShowSparkles(static_cast<uint32_t>(m_config->DummyEffectID), ModelType::MainModelType);
  ShowWeapon(weaponID);
}

void ActorModel::ShowSparkles(uint32_t effectId, ModelType around) {
  if (effectId == 0) return;
  for (const auto& row :
       ModelConfigMgr::Instance().GetFashionKindEffectCfg(effectId, ResDef::FashionEffectTypeShow::InBattle)) {
    if (row->EffectShowPage != 0) continue;  // such effects are only for that page
    const EffectParam effect{.Path = row->Path,
                             .Scale = Vec3(1, 1, 1) * PositiveOrOne(row->Scale),
                             .Layer = BattleCore::SkillEffectSortlayer::SORTLAYER_PLAYER_ACTOR_TOP};
    const Vec3 offset(row->ModelHorOffset, row->ModelVerOffset, 0);
    // The points of the body stand upright on the board, while the figure lies flat on it.
    Node* point = row->Dummy.empty() ? nullptr : GetNode()->Parent()->FindBelow(row->Dummy);
    m_sparkles.push_back(EffectSys::Instance().CreateFollowingEffect(
        effect, {.Point = point ? point : Part(around), .Offset = point ? GetNode()->Rotation * offset : offset}));
  }
}
void ActorModel::EndSparkles() {
  for (Handle<EffectObject> effect : std::exchange(m_sparkles, {})) EffectSys::DestroyEffect(effect, true);
}

void ActorModel::PlaceShadow() {
  Node& shadow = *Part(ModelType::ActorShadowModelType);
  shadow.SetActive(m_config->IsShowShadow != 0);
  shadow.SetPosition({m_config->ShadowOffsetX, m_config->ShadowHeight, 0});
  shadow.Rotation = Quat::FromEuler({0, 0, m_config->ShadowRotateY});
  shadow.Scale = {PositiveOrOne(m_config->ShadowScaleX), PositiveOrOne(m_config->ShadowScaleY), 1};
}

// Puts the weapon into the figure's hand, turned as the figure holds such weapons.
void ActorModel::ShowWeapon(uint32_t weaponID) {
  const auto row = weaponID != 0 ? ModelConfigMgr::Instance().GetWeaponModelConfig(weaponID) : nullptr;
  Node& weapon = *Part(ModelType::WeaponModelType);
  weapon.SetActive(row != nullptr);
  if (!row) return;
  const ResDef::GunModelBaseParam& held = m_config->GunModelBaseParam;
  weapon.Get<Sprite>()->SetSprite(row->ModelData.ModelFile);
  weapon.Get<Sprite>()->SortingOrder = row->ModelSortingOrder;
  weapon.SetPosition(kHand + Vec3(held.OffsetX + row->UIOffsetX, held.OffsetY + row->UIOffsetY, 0));
  weapon.Scale = Vec3(1, 1, 1) * PositiveOrOne(held.Scale);
  m_weaponTurn = {held.RotationX, held.RotationY, held.RotationZ + row->RotateZ};
  ShowSparkles(row->ModelData.EffectID, ModelType::WeaponModelType);
  LowerWeapon();
}

// The weapons' pictures point up to the right, so their angle is subtracted.
void ActorModel::AimAt(Vec3 place) {
  constexpr float kDegrees = 57.29578f, kInPicture = 45;
  Node* weapon = Part(ModelType::WeaponModelType);
  if (!weapon || !weapon->ActiveSelf()) return;
  const Vec3 way = weapon->Parent()->World().Inverse(place) - weapon->Position();
  weapon->Rotation = Quat::FromEuler(m_weaponTurn + Vec3(0, 0, std::atan2(way.y, way.x) * kDegrees - kInPicture));
}

void ActorModel::LowerWeapon() {
  if (Node* weapon = Part(ModelType::WeaponModelType)) weapon->Rotation = Quat::FromEuler(m_weaponTurn);
}

void ActorModel::Dress(const std::string& picture, const std::string& clips, float scale) {
  Main()->SetSprite(picture);
  m_clips->SetEnabled(m_config->ShowType != kOnePicture);
  ActAsFigure(*m_clips, clips);
  m_figure->Scale = {m_isMirrored ? -scale : scale, scale, scale};
}

void ActorModel::DressAsAlive() {
  const ResDef::ModelConfig& model = *m_config;
  const bool hasOther = IsDisplayFlipY && !model.FlipYModelFile.empty();
  const std::string& picture = hasOther ? model.FlipYModelFile : model.ModelFile;
  Dress(picture, model.FrameConfigFile.empty() ? picture : model.FrameConfigFile, PositiveOrOne(model.ModelScale));
  m_clips->Speed = 1;
  m_looksDead = false;
}

void ActorModel::Play(std::string_view name, bool loop, bool forceReplay) {
  if (!m_clips || !m_clips->Enabled()) return;
  if (m_looksDead) DressAsAlive();
  const std::string_view clip = FigureClip(*m_clips, name);
  if (!forceReplay && m_clips->Playing() == clip) return;
  m_clips->Play(clip, loop);
  // Each figure starts at a random moment of the clip, so that a crowd doesn't march in step.
  if (name == "run") m_clips->Step(VqZundaUtil::RandomRangeFloat(0, m_clips->Length(clip)));
}

void ActorModel::PlayOnce(std::string_view name) {
  Play(name, false);
  if (m_clips && m_clips->Enabled()) m_clips->Queue("idle", true);
}

void ActorModel::HoldStill(bool isHeld) {
  if (m_clips) m_clips->Speed = isHeld ? 0 : 1;
}

void ActorModel::PlayDeath() {
  const std::string death = m_config ? m_config->DeathFrameConfigFile : "";
  m_looksDead = false;
  HoldStill(false);
  if (m_clips && !death.empty()) {
    Dress(death, death, PositiveOrOne(m_config->ModelScale) * PositiveOrOne(m_config->DeathFrameScale));
    m_clips->Speed = PositiveOrOne(m_config->DeathFrameSpeed);
  }
  Play("death", false, true);
  m_looksDead = !death.empty();
}

void ActorModel::SetColor(Color color) {
  m_color = color;
  if (Sprite* main = Main()) main->Colors.Tint = m_color * m_shade;
}
void ActorModel::SetShade(Color shade) {
  m_shade = shade;
  SetColor(m_color);
}
void ActorModel::EnableHighLight(Color color, float amount) {
  Sprite* main = Main();
  if (!main) return;
  main->Colors.Highlight = color;
  main->Colors.HighlightAmount = amount;
}
void ActorModel::SetOutLine(int32_t width) {
  constexpr float kPixel = 0.01f;  // of a picture, in units of the world
  Sprite* main = Main();
  if (!main) return;
  main->Colors.Outline = OutlineColor();
  main->Colors.OutlineWidth = static_cast<float>(width) * kPixel;
}

void ActorModel::SetModelVisible(ModelType type, bool isVisible) {
  Node* part = Part(type);
  if (!part) return;
  const bool exists = type != ModelType::ActorShadowModelType || (m_config && m_config->IsShowShadow != 0);
  part->SetActive(isVisible && exists);
}

void ActorModel::Push(Vec3 way) {
  constexpr float kBack = 0.18f;
  if (!m_figure) return;
  Tween::Cancel(m_figure.Get());
  m_figure->SetPosition(m_home + GetNode()->World().Inverse(GetNode()->WorldPosition() + way));
  Tween::MoveLocal(m_figure.Get(), m_home, kBack).Curve(Ease::OutQuad).Start();
}

void ActorModel::Mirror(bool isMirrored) {
  m_isMirrored = isMirrored;
  if (m_figure) m_figure->Scale.x = std::copysign(m_figure->Scale.x, isMirrored ? -1.0f : 1.0f);
}
