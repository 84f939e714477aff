// Effects of the battlefield: flashes, sparks, auras, beams. Each is a node that ends by itself; a handle to it
// reads as none from then on.
//
//   EffectSys::Instance().CreateWorldPosEffect({.Path = "Effect/Hit", .Duration = 0.5f}, place);
//   EffectSys::Instance().CreateFollowingEffect({.Path = "Effect/Stunned"}, {head});
#pragma once

#include <array>
#include <vector>

#include "battle/display/show.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/node.h"

// Of each kind only so many are alive at once; what comes beyond is not shown.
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
  float DelayDestroy = 0;  // how long it is still seen after that
  float DelayShow = 0;
  BattleCore::SkillEffectSortlayer Layer = BattleCore::SkillEffectSortlayer::SORTLAYER_ACTOR_TOP;
  EffectNumLimitType Limit = EffectNumLimitType::NotLimit;
  bool Force = false;  // however many there are
};

// Where an effect stays. It hides while the point isn't seen.
struct EffectPos {
  Handle<Node> Point;
  Vec3 Offset{};              // along the point's axes
  bool SyncRotation = false;  // turns with the point
  bool SyncScaleXSign = false;
};

class EffectObject : public Component {
 public:
  Node* Shown() const { return m_shown.Get(); }  // none while it loads
  void SetDuration(float seconds) { m_param.Duration = seconds; }
  void SetTurn(Quat turn) { m_turn = turn; }  // of one that follows
  void End();                                 // after its delay

 private:
  friend class EffectSys;

  void Load();
  void OnLoaded(Handle<Node> shown);
  bool Step(float seconds);  // false when it is over
  void Follow();
  void Release();

  EffectParam m_param;
  EffectPos m_pos;
  bool m_follows = false;
  Quat m_turn;
  float m_lineLength = 0;  // of one that leads forward; 0 for the others
  Handle<Node> m_shown;
  float m_age = 0;
  float m_endedAt = -1;  // below 0: not yet
};

class EffectSys : public BaseLogicSys<EffectSys> {
 public:
  // Effects go on wherever they are, also below what isn't seen.
  void OnLateUpdate() override;

  // None when there is no path, or too many of its kind.
  Handle<EffectObject> CreateWorldPosEffect(const EffectParam& param, Vec3 position, Quat rotation = {});
  Handle<EffectObject> CreateFollowingEffect(const EffectParam& param, const EffectPos& pos, Quat rotation = {});
  // Its line leads forward from the point.
  Handle<EffectObject> CreateLineRenderEffect(const EffectParam& param, const EffectPos& pos, Quat rotation,
                                              float length);
  Handle<EffectObject> CreateEffectAttachedEntityV2(const EffectParam& param, Handle<Node> parent, Vec3 position,
                                                    Quat rotation = {});
  // By the table of common effects.
  static EffectParam CommonEffect(uint32_t id);

  // None is fine. Forced: at once.
  static void DestroyEffect(Handle<EffectObject> effect, bool force = false);
  void ClearDurEffect();  // those that would end by themselves

  // For those that count themselves.
  bool CheckCnt(EffectNumLimitType type) const;
  void AddCnt(EffectNumLimitType type) { ++m_count[static_cast<size_t>(type)]; }
  void DecCnt(EffectNumLimitType type) { --m_count[static_cast<size_t>(type)]; }

  Node& WorldEffectRoot();
  bool IsDraggingBlock = false;  // the player drags over a crowded board: nothing new is shown

  static int32_t SortingLayer(BattleCore::SkillEffectSortlayer layer);
  // Of everything below the node. An unknown one leaves them where they are.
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
