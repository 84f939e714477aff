/*
 * Creates visual effects, moves them along with their actors and removes them when their time is
 * up. Create() makes the node, counts it against the limit of its type and lists it in m_live;
 * Load() then fetches what it shows, which arrives in OnLoaded(). OnLateUpdate() steps the listed
 * effects and releases those whose Step() returns false. An entry in m_live and its count belong
 * together: whoever removes the one must lower the other.
 */
#include "client/effect/effect_sys.h"

#include "core/resources/vq_resources.h"
#include "core/singleton/game_parts.h"
#include "core/time/game_time.h"
#include "engine/content/content.h"
#include "engine/effects/effect_timing.h"
#include "engine/scene/layer_names.h"
#include "engine/ui/sorting_layer.h"
#include "engine/ui/sprite.h"
#include "game/tables/common_effect_config_mgr.h"

using BattleCore::SkillEffectSortlayer;

namespace {

// Used when the caller gives no length above 0.
constexpr float kLongestLine = 100;
constexpr int32_t kMost[] = {0, 20, 50, 50, 4, 10, 15, 20, 20, 20};  // by EffectNumLimitType
// Indexed by SkillEffectSortlayer, so the order must match that enum.
constexpr std::string_view kSortingLayers[] = {"PlayActorTop",     "PlayActor",     "PlayActorBottom",
                                               "FlyActorTopLayer", "FlyActorLayer", "FlyActorBottomLayer",
                                               "DefaultActorTop",  "DefaultActor",  "DefaultActorBottom"};

}  // namespace

void EffectObject::Load() {
  VqResources::AllocGameObjectAsync(m_param.Path, IResources::ObjectLoaded::Of<&EffectObject::OnLoaded>(this),
                                    GetNode());
}

void EffectObject::OnLoaded(Handle<Node> shown) {
  // The effect object lives on without anything to show, and ends like any other.
  if (!shown) return Content::ReportMissing("effect", m_param.Path);
  m_shown = shown;
  shown->Visit([](Node& node) {
    node.Layer = LayerByName("Effect");
    return true;
  });
  EffectSys::SetSortingLayer(*shown, m_param.Layer);
  // With a delay it stays hidden until Step() or Follow() finds its age high enough.
  shown->SetActive(m_param.DelayShow <= 0);
  if (m_follows) Follow();
}

// Marks the end by the current age; a value below 0 means still running. A second call changes
// nothing, so it can't prolong the effect.
void EffectObject::End() {
  if (m_endedAt >= 0) return;
  m_endedAt = m_age;
  EffectDestroyCtr* parts = m_shown ? m_shown->Get<EffectDestroyCtr>() : nullptr;
  if (parts && m_param.DelayDestroy > 0) parts->DelayDestroy();
}

// Returns false when the effect is to be removed. With Duration 2 and DelayDestroy 0.5 it ends in
// the first step at age 2 or more and goes 0.5 later; with DelayDestroy 0 it goes in that same
// step. With Duration 0 it runs until someone ends it.
bool EffectObject::Step(float seconds) {
  m_age += seconds;
  if (m_param.Duration > 0 && m_age >= m_param.Duration) End();
  if (m_endedAt >= 0 && m_age >= m_endedAt + m_param.DelayDestroy) return false;
  if (m_follows) {
    Follow();
  } else if (m_shown && m_param.DelayShow > 0 && m_age >= m_param.DelayShow) {
    // Cleared so that the effect is switched on once and not in every step.
    m_param.DelayShow = 0;
    m_shown->SetActive(true);
  }
  return true;
}

// While the point is gone or inactive, the effect is hidden and keeps its last position. The delay
// is tested here too, because Step() leaves showing to this method for effects that follow.
void EffectObject::Follow() {
  const Node* point = m_pos.Point.Get();
  const bool isSeen = point && point->Active();
  if (m_shown) m_shown->SetActive(isSeen && m_age >= m_param.DelayShow);
  if (!isSeen) return;
  const Placement place = point->World();
  const Vec3 here = place.Point(m_pos.Offset);
  GetNode()->SetWorldPosition(here);
  GetNode()->Rotation = m_pos.SyncRotation ? point->WorldRotation() * m_turn : m_turn;
  // A negative x in the point's x axis means that the actor faces the other way, so the effect is
  // mirrored as well.
  if (m_pos.SyncScaleXSign) GetNode()->Scale.x = place.x.x < 0 ? -m_param.Scale.x : m_param.Scale.x;
  if (m_shown && m_lineLength > 0) {
    // The line runs along the effect's own z axis, turned by its rotation.
    Line::Connect(*m_shown, std::array{here, here + GetNode()->Rotation * Vec3(0, 0, m_lineLength)});
  }
}

// Frees what it shows first, for later use: it would be destroyed together with this node.
void EffectObject::Release() {
  VqResources::DestroyObject(std::exchange(m_shown, nullptr));
  ::Destroy(GetNode());
}

void EffectSys::OnLateUpdate() {
  for (size_t i = 0; i < m_live.size();) {
    // A copy, since the slot is overwritten below.
    const Live live = m_live[i];
    if (live.effect && live.effect->Step(GameTime::deltaTime)) {
      ++i;
      continue;
    }
    if (live.effect) live.effect->Release();
    // Also for an effect that was destroyed elsewhere, or its place would stay taken.
    DecCnt(live.limit);
    // The last entry fills the gap, so `i` stays and that entry is stepped next.
    m_live[i] = m_live.back();
    m_live.pop_back();
  }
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

// With a limit of 20, the 20th effect is still allowed and the 21st isn't.
bool EffectSys::CheckCnt(EffectNumLimitType type) const {
  const size_t index = static_cast<size_t>(type);
  return type == EffectNumLimitType::NotLimit || m_count[index] < kMost[index];
}

// Gives null for an empty path, during the dragging of a block, or at the limit. Force lifts just
// the limit, and a forced effect is counted all the same. Loading is left to the caller, who may
// have more to set first.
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
  m_live.push_back({&effect, param.Limit});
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
  EffectObject* effect = Create(param, nullptr, {}, rotation);
  if (!effect) return nullptr;
  effect->m_pos = pos;
  // Set before Load(), because OnLoaded() places the effect at once if it follows.
  effect->m_follows = true;
  effect->Load();
  return effect;
}

Handle<EffectObject> EffectSys::CreateLineRenderEffect(const EffectParam& param, const EffectPos& pos,
                                                       Quat rotation, float length) {
  const Handle<EffectObject> effect = CreateFollowingEffect(param, pos, rotation);
  // Follow() reads the length at each step, so setting it after Load() is in time.
  if (effect) effect->m_lineLength = length > 0 ? length : kLongestLine;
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

// With `force` the effect vanishes at once. Otherwise it runs out over DelayDestroy and counts
// against its limit until OnLateUpdate() removes it.
void EffectSys::DestroyEffect(Handle<EffectObject> effect, bool force) {
  if (!effect) return;
  if (force) return Instance().Free(*effect);
  // The effect stays where it is when its actor moves or is destroyed.
  effect->GetNode()->SetParent(&Instance().WorldEffectRoot());
  effect->End();
}

// Counts the effect as gone at once, so that another one may be shown.
void EffectSys::Free(EffectObject& effect) {
  const auto live =
      std::find_if(m_live.begin(), m_live.end(), [&](const Live& each) { return each.effect.Get() == &effect; });
  // An effect that isn't listed was already freed, and must not be released again.
  if (live == m_live.end()) return;
  DecCnt(live->limit);
  m_live.erase(live);
  effect.Release();
}

void EffectSys::ClearDurEffect() {
  // Works on a copy, because Free() erases from m_live. Effects without a duration stay, and those
  // already ending run out by themselves.
  const std::vector<Live> all = m_live;
  for (const Live& each : all) {
    if (each.effect && each.effect->m_param.Duration > 0 && each.effect->m_endedAt < 0) Free(*each.effect);
  }
}

int32_t EffectSys::SortingLayer(SkillEffectSortlayer layer) {
  const size_t index = static_cast<size_t>(layer);
  return index < std::size(kSortingLayers) ? SortingLayerOf(kSortingLayers[index]) : 0;
}

void EffectSys::SetSortingLayer(Node& node, SkillEffectSortlayer layer) {
  // An unknown layer leaves the drawables as they are, whereas SortingLayer() would answer 0.
  if (static_cast<size_t>(layer) >= std::size(kSortingLayers)) return;
  for (Drawable* drawable : node.GetAll<Drawable>()) drawable->SortingLayer = SortingLayer(layer);
}

void InGame_battle_effect() { AddSystem<EffectSys>(); }
