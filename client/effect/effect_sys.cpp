#include "client/effect/effect_sys.h"

#include "core/resources/vq_resources.h"
#include "core/singleton/game_parts.h"
#include "core/time/game_time.h"
#include "engine/content/content.h"
#include "engine/scene/layer_names.h"
#include "engine/ui/sorting_layer.h"
#include "engine/ui/sprite.h"
#include "game/tables/common_effect_config_mgr.h"

using BattleCore::SkillEffectSortlayer;

namespace {

constexpr float kLongestLine = 100;
constexpr int32_t kMost[] = {0, 20, 50, 50, 4, 10, 15, 20, 20, 20};  // by EffectNumLimitType
constexpr std::string_view kSortingLayers[] = {"PlayActorTop",     "PlayActor",     "PlayActorBottom",
                                               "FlyActorTopLayer", "FlyActorLayer", "FlyActorBottomLayer",
                                               "DefaultActorTop",  "DefaultActor",  "DefaultActorBottom"};

}  // namespace

void EffectObject::Load() {
  VqResources::AllocGameObjectAsync(m_param.Path, IResources::ObjectLoaded::Of<&EffectObject::OnLoaded>(this),
                                    GetNode());
}

void EffectObject::OnLoaded(Handle<Node> shown) {
  if (!shown) return Content::ReportMissing("effect", m_param.Path);
  m_shown = shown;
  shown->Visit([](Node& node) {
    node.Layer = LayerByName("Effect");
    return true;
  });
  EffectSys::SetSortingLayer(*shown, m_param.Layer);
  const std::vector<Line*> lines = shown->GetAll<Line>();
  if (!lines.empty()) m_line = lines.front();
  shown->SetActive(m_param.DelayShow <= 0);
  if (m_follows) Follow();
}

void EffectObject::End() {
  if (m_endedAt < 0) m_endedAt = m_age;
}

void EffectObject::LateUpdate() {
  m_age += GameTime::deltaTime;
  if (m_param.Duration > 0 && m_age >= m_param.Duration) End();
  if (m_endedAt >= 0 && m_age >= m_endedAt + m_param.DelayDestroy) return ::Destroy(GetNode());
  if (m_follows) {
    Follow();
  } else if (m_shown && m_param.DelayShow > 0 && m_age >= m_param.DelayShow) {
    m_param.DelayShow = 0;
    m_shown->SetActive(true);
  }
}

void EffectObject::Follow() {
  const Node* point = m_pos.Point.Get();
  const bool isSeen = point && point->Active();
  if (m_shown) m_shown->SetActive(isSeen && m_age >= m_param.DelayShow);
  if (!isSeen) return;
  const Placement place = point->World();
  GetNode()->SetWorldPosition(place.Point(m_pos.Offset));
  GetNode()->Rotation = m_pos.SyncRotation ? point->WorldRotation() * m_turn : m_turn;
  if (m_pos.SyncScaleXSign) GetNode()->Scale.x = place.x.x < 0 ? -m_param.Scale.x : m_param.Scale.x;
  if (m_line) m_line->Points = {Vec3(), Vec3(0, 0, m_lineLength)};
}

void EffectObject::OnDestroy() {
  EffectSys::Instance().DecCnt(m_param.Limit);
  if (m_shown) VqResources::DestroyObject(m_shown);
}

Node& EffectSys::WorldEffectRoot() {
  if (!m_root) {
    Node* root = new Node("WorldEffectRoot");
    root->Layer = LayerByName("Effect");
    root->EnterScene(true);
    m_root = root;
  }
  return *m_root;
}

bool EffectSys::CheckCnt(EffectNumLimitType type) const {
  const size_t index = static_cast<size_t>(type);
  return type == EffectNumLimitType::NotLimit || m_count[index] < kMost[index];
}

EffectObject* EffectSys::Create(const EffectParam& param, Handle<Node> parent, Vec3 position, Quat rotation) {
  if (param.Path.empty() || IsDraggingBlock || !(param.Force || CheckCnt(param.Limit))) return nullptr;
  Node* node = new Node(param.Path, parent ? parent.Get() : &WorldEffectRoot());
  node->SetPosition(position);
  node->Rotation = rotation;
  node->Scale = param.Scale;
  EffectObject& effect = node->Add<EffectObject>();
  effect.m_param = param;
  effect.m_turn = rotation;
  AddCnt(param.Limit);
  return &effect;
}

Handle<EffectObject> EffectSys::CreateWorldPosEffect(const EffectParam& param, Vec3 position, Quat rotation) {
  return CreateEffectAttachedEntityV2(param, nullptr, position, rotation);
}

Handle<EffectObject> EffectSys::CreateEffectAttachedEntityV2(const EffectParam& param, Handle<Node> parent,
                                                             Vec3 position, Quat rotation) {
  EffectObject* effect = Create(param, parent, position, rotation);
  if (effect) effect->Load();
  return effect;
}

Handle<EffectObject> EffectSys::CreateFollowingEffect(const EffectParam& param, const EffectPos& pos,
                                                      Quat rotation) {
  return CreateLineRenderEffect(param, pos, rotation, 0);
}

Handle<EffectObject> EffectSys::CreateLineRenderEffect(const EffectParam& param, const EffectPos& pos,
                                                       Quat rotation, float length) {
  EffectObject* effect = Create(param, nullptr, {}, rotation);
  if (!effect) return nullptr;
  effect->m_pos = pos;
  effect->m_follows = true;
  effect->m_lineLength = length > 0 ? length : kLongestLine;
  effect->Load();
  return effect;
}

EffectParam EffectSys::CommonEffect(uint32_t id) {
  const auto row = CommonEffectConfigMgr::Instance().GetCommonEffectConfig(id);
  if (!row) return {};
  return {.Path = row->EffectPath,
          .Scale = Vec3(1, 1, 1) * row->Scale,
          .Duration = row->DurTime,
          .DelayDestroy = row->DelayDestroyTime,
          .Layer = static_cast<SkillEffectSortlayer>(row->EffectSortlayer)};
}

void EffectSys::DestroyEffect(Handle<EffectObject> effect, bool force) {
  if (!effect) return;
  if (force) return ::Destroy(effect->GetNode());
  // It stays where it is when its actor moves or goes.
  effect->GetNode()->SetParent(&Instance().WorldEffectRoot());
  effect->End();
}

void EffectSys::ClearDurEffect() {
  for (EffectObject* effect : WorldEffectRoot().GetAll<EffectObject>()) {
    if (effect->m_param.Duration > 0 && effect->m_endedAt < 0) ::Destroy(effect->GetNode());
  }
}

int32_t EffectSys::SortingLayer(SkillEffectSortlayer layer) {
  const size_t index = static_cast<size_t>(layer);
  return index < std::size(kSortingLayers) ? SortingLayerOf(kSortingLayers[index]) : 0;
}

void EffectSys::SetSortingLayer(Node& node, SkillEffectSortlayer layer) {
  for (Drawable* drawable : node.GetAll<Drawable>()) drawable->SortingLayer = SortingLayer(layer);
}

void InGame_battle_effect() { AddSystem<EffectSys>(); }
