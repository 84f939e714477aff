// Effects of the battlefield: flashes, sparks, auras, beams. Each is a node that ends by itself; from then on a
// handle to it reads as null.
//
//   EffectSys::Instance().CreateWorldPosEffect({.Path = "Effect/Hit", .Duration = 0.5f}, place);
//   EffectSys::Instance().CreateFollowingEffect({.Path = "Effect/Stunned"}, {head});
#pragma once

#include <array>
#include <vector>

#include "battle/display/show.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/node.h"

// Kinds of effects whose number is limited: further ones aren't shown.
enum class EffectNumLimitType : int32_t {
  NotLimit = 0,
  HitEffect = 1,
  SkillEffect = 2,
  MergeEffect = 3,
  CollectSuccEffect = 4,
  DeadEffect = 5,
  BronEffect = 6,
  LineSkillEffect = 7,
  OtherSpecialEffects = 8,
  MapEffects = 9,
  MaxEnumCnt = 10,
};

struct EffectParam {
  std::string Path = {};
  Vec3 Scale{1, 1, 1};
  float Duration = 0;      // seconds; 0: until it is ended
  float DelayDestroy = 0;  // so long it is still shown after its end
  float DelayShow = 0;
  BattleCore::SkillEffectSortlayer Layer = BattleCore::SkillEffectSortlayer::SORTLAYER_ACTOR_TOP;
  EffectNumLimitType Limit = EffectNumLimitType::NotLimit;
  bool Force = false;  // shown even if there are too many
};

// The point that an effect follows. While that is hidden, the effect is hidden, too.
struct EffectPos {
  Handle<Node> Point;
  Vec3 Offset{};              // along the point's axes
  bool SyncRotation = false;  // turns with the point
  bool SyncScaleXSign = false;
};

class EffectObject : public Component {
 public:
  Node* Shown() const { return m_shown.Get(); }  // null while it is being loaded
  void SetDuration(float seconds) { m_param.Duration = seconds; }
  void SetTurn(Quat turn) { m_turn = turn; }  // for an effect that follows a point
  void End();                                 // ends it, after its DelayDestroy

 private:
  friend class EffectSys;

  void Load();
  void OnLoaded(Handle<Node> shown);
  bool Step(float seconds);  // false when the effect is over
  void Follow();
  void Release();

  EffectParam m_param;
  EffectPos m_pos;
  bool m_follows = false;
  Quat m_turn;
  float m_lineLength = 0;  // length of a line effect; 0 for all others
  Handle<Node> m_shown;
  float m_age = 0;
  float m_endedAt = -1;  // when End was called; below 0: not yet
};

class EffectSys : public BaseLogicSys<EffectSys> {
 public:
  // Moves all effects on, also those whose point is hidden.
  void OnLateUpdate() override;

  // These answer null when `param` has no path, or when there are too many effects of its kind.
  Handle<EffectObject> CreateWorldPosEffect(const EffectParam& param, Vec3 position, Quat rotation = {});
  Handle<EffectObject> CreateFollowingEffect(const EffectParam& param, const EffectPos& pos, Quat rotation = {});
  // An effect with a line that leads forward from the point, `length` units long.
  Handle<EffectObject> CreateLineRenderEffect(const EffectParam& param, const EffectPos& pos, Quat rotation,
                                              float length);
  Handle<EffectObject> CreateEffectAttachedEntityV2(const EffectParam& param, Handle<Node> parent, Vec3 position,
                                                    Quat rotation = {});
  // The settings of an effect by the table of common effects.
  static EffectParam CommonEffect(uint32_t id);

  // With `force` the effect goes at once, without its delay. Null is fine.
  static void DestroyEffect(Handle<EffectObject> effect, bool force = false);
  void ClearDurEffect();  // ends those that have a Duration

  // For code that counts its effects itself.
  bool CheckCnt(EffectNumLimitType type) const;
  void AddCnt(EffectNumLimitType type) { ++m_count[static_cast<size_t>(type)]; }
  void DecCnt(EffectNumLimitType type) { --m_count[static_cast<size_t>(type)]; }

  Node& WorldEffectRoot();
  bool IsDraggingBlock = false;  // the player drags over a crowded board, so new effects aren't shown

  static int32_t SortingLayer(BattleCore::SkillEffectSortlayer layer);
  // Sets the drawing order of all that lies below the node. An unknown layer changes nothing.
  static void SetSortingLayer(Node& node, BattleCore::SkillEffectSortlayer layer);

 private:
  struct Live {
    Handle<EffectObject> effect;
    EffectNumLimitType limit;
  };

  EffectObject* Create(const EffectParam& param, Handle<Node> parent, Vec3 position, Quat rotation);
  void Free(EffectObject& effect);

  Handle<Node> m_root;
  std::vector<Live> m_live;
  std::array<int32_t, static_cast<size_t>(EffectNumLimitType::MaxEnumCnt)> m_count{};
};
