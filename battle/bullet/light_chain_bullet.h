// Lightning that grows towards its target, hits it, and jumps on to the next one.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

struct SkillElemLightChain;

struct CreatLightChainBulletParam {
  const SkillElemLightChain* elemData = nullptr;  // stays until the battle ends
  TSVector initPos = {};                          // where the chain begins, unless it begins at an actor
  ActorRef target = {};                           // null: the chain looks for its first target
};

// Set by the view. Nodes are counted from 1.
struct LightChainVisualInterface {
  Delegate<void()> CreateStartEffect;
  Delegate<void(uint32_t nodeId, TSVector startPos)> CreateLightNode;
  Delegate<void(uint32_t nodeId, TSVector endPos)> UpdateNodePos;
};

// A jump of the chain, from its start to the place that it has reached by now.
struct LightChainNode {
  TSVector m_startPos, m_endPos;
};

class LightChainBullet final : public Bullet {
 public:
  std::string name() const override { return "LightChainBullet"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityLightChainBullet; }
  void SelfDestroy() override;
  const SkillElemLightChain& ElemData() const { return *m_elemData; }
  std::span<const LightChainNode> Nodes() const { return m_listChain.Items(); }

  bool Create(CreateBulletBaseParam baseParam, const CreatLightChainBulletParam& param);
  bool Update(FP nowTime, FP deltaTime) override;

  LightChainVisualInterface VisualInter;

 private:
  enum class ChainBulletStatus { WaitFly = 0, Flying = 1, FlyReached = 2, FlyDestroy = 3 };

  void OnDestroy() override;
  uint32_t LastNodeId() const { return static_cast<uint32_t>(m_listChain.Count()); }
  void SetStatus(ChainBulletStatus status);
  bool BindPosition(TSVector initPos);
  void SetStartPos(const ActorEntity& actor);
  void UpdateWaitFly();
  void UpdateFlying();
  ActorEntity* FindNext(TSVector center) const;
  void StartNewNode(TSVector startPos, ActorEntity& target);
  void ProcessHitActor(ActorEntity& actor, TSVector dir);

  const SkillElemLightChain* m_elemData = nullptr;
  ChainBulletStatus m_status = ChainBulletStatus::WaitFly;
  FP m_statusTime;
  FP m_startFlyTime;
  TSVector m_startPos;
  ActorRef m_bindActor;  // the chain begins at this actor, and follows it
  FP m_reflectCount;     // how many targets the chain hits in all

  OrderedList<LightChainNode> m_listChain;
  FP m_nodeCreateTime;                        // when the last node began
  ActorRef m_nodeTarget;                      // the target of the last node
  OrderedList<ActorEntity*> m_reflectedList;  // targets that the chain has hit already

  ActorRef m_lastHitActor;
  FP m_lastHitActorTime;
  SkillTriggleShootData m_shootData;
};

}  // namespace BattleCore
