#include "client/actor/actor_model.h"

#include "core/resources/vq_resources.h"
#include "core/util/vq_zunda_util.h"
#include "engine/effects/clips.h"
#include "engine/motion/tween.h"
#include "engine/ui/sprite.h"
#include "game/tables/model_config_mgr.h"

namespace {
constexpr char kFigure[] = "Model/Actor/Figure";
}

Node* ActorModel::Part(ModelType type) const {
  if (!m_figure) return nullptr;
  switch (type) {
    case ModelType::WeaponModelType: return m_figure->Find("Body/Weapon");
    case ModelType::ActorShadowModelType: return m_figure->Find("Shadow");
    default: return m_figure->Find("Body/Main");
  }
}

void ActorModel::RefreshModelInfo(uint32_t mainModelID, uint32_t weaponID) {
  m_config = ModelConfigMgr::Instance().GetModelConfig(mainModelID);
  if (!m_config) return;
  if (!m_figure) m_figure = VqResources::AllocGameObject(kFigure, GetNode());
  if (!m_figure) return;
  const float scale = m_config->ModelScale > 0 ? m_config->ModelScale : 1;
  m_figure->Scale = {scale, scale, scale};
  m_figure->SetPosition({m_config->BattleModelHorOffset, m_config->BattleModelVerOffset, 0});
  m_clips = m_figure->Find("Body")->Get<Clips>();
  Part(ModelType::MainModelType)->Get<Sprite>()->SetSprite(m_config->ModelFile);
  SetModelVisible(ModelType::ActorShadowModelType, m_config->IsShowShadow != 0);
  const auto weapon = weaponID != 0 ? ModelConfigMgr::Instance().GetWeaponModelConfig(weaponID) : nullptr;
  SetModelVisible(ModelType::WeaponModelType, weapon != nullptr);
  if (weapon) Part(ModelType::WeaponModelType)->Get<Sprite>()->SetSprite(weapon->ModelData.ModelFile);
  if (m_config->OutLineWidth > 0) SetOutLine(m_config->OutLineWidth);
}

void ActorModel::Play(std::string_view name, bool loop, bool forceReplay) {
  if (!m_clips || (!forceReplay && m_clips->Playing() == name)) return;
  m_clips->Play(name, loop);
  // A crowd doesn't march in step.
  if (name == "run") m_clips->Step(VqZundaUtil::RandomRangeFloat(0, m_clips->Length(name)));
}

void ActorModel::SetAnimSpeed(float speed) {
  if (m_clips) m_clips->Speed = speed;
}

// Shadows keep theirs.
template <class F>
void ActorModel::ChangeLook(F change) {
  for (ModelType type : {ModelType::MainModelType, ModelType::WeaponModelType}) {
    if (const Node* part = Part(type)) change(part->Get<Sprite>()->Colors);
  }
}

void ActorModel::SetColor(Color color) {
  ChangeLook([&](Look& look) { look.Tint = color; });
}
void ActorModel::EnableHighLight(Color color, float amount) {
  ChangeLook([&](Look& look) {
    look.Highlight = color;
    look.HighlightAmount = amount;
  });
}
void ActorModel::SetOutLine(float width) {
  ChangeLook([&](Look& look) { look.OutlineWidth = width; });
}
void ActorModel::SetIsGray(bool isGray) {
  ChangeLook([&](Look& look) { look.Gray = isGray ? 1 : 0; });
}

void ActorModel::SetModelVisible(ModelType type, bool isVisible) {
  if (Node* part = Part(type)) part->SetActive(isVisible);
}

void ActorModel::Push(Vec3 way) {
  constexpr float kBack = 0.18f;
  if (!m_figure) return;
  const Vec3 home{m_config->BattleModelHorOffset, m_config->BattleModelVerOffset, 0};
  Tween::Cancel(m_figure.Get());
  m_figure->SetPosition(home + GetNode()->World().Inverse(GetNode()->WorldPosition() + way));
  Tween::MoveLocal(m_figure.Get(), home, kBack).Curve(Ease::OutQuad).Start();
}

void ActorModel::Mirror(bool isMirrored) {
  if (m_figure) m_figure->Scale.x = std::copysign(m_figure->Scale.x, isMirrored ? -1.0f : 1.0f);
}
