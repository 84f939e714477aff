// Lightning that grows to its target, strikes it and jumps on to the next one.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

struct SkillElemLightChain;

struct CreatLightChainBulletParam {
  const SkillElemLightChain* elemData = nullptr;  // stays until the battle ends
  TSVector initPos = {};                          // where it begins, unless it does so at an actor
  ActorRef target = {};                           // the first one; without it the chain looks for one
};

// Filled by the view. Nodes are counted from 1.
struct LightChainVisualInterface {
  Delegate<void()> CreateStartEffect;
  Delegate<void(uint32_t nodeId, TSVector startPos)> CreateLightNode;
  Delegate<void(uint32_t nodeId, TSVector endPos)> UpdateNodePos;
};

// One leap, from its start to where it has come by now.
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
  ActorRef m_bindActor;  // at whom it begins wherever he goes
  FP m_reflectCount;     // targets in all

  OrderedList<LightChainNode> m_listChain;
  FP m_nodeCreateTime;                        // of the last one
  ActorRef m_nodeTarget;                      // to whom it leads
  OrderedList<ActorEntity*> m_reflectedList;  // already in the chain

  ActorRef m_lastHitActor;
  FP m_lastHitActorTime;
  // One for all strikes: what an earlier one was, such as critical, the later ones are too.
  DamageInfo m_damageInfo;
  SkillTriggleShootData m_shootData;
};

}  // namespace BattleCore
