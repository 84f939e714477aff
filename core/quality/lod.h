// Details of scenes and models that can be left out: nodes that are shown only at medium or high quality.
#pragma once

#include <array>
#include <vector>

#include "core/singleton/singleton.h"
#include "engine/scene/component.h"
#include "engine/scene/component_type.h"

enum class ZundaLodLevel : int32_t { InvalLevel = -1, LowLevel, MediumLevel, HighLevel };
enum class LodLevel : int32_t { LowLevel, MediumLevel, HighLevel };

// The level that decides what is shown. Setting it here notifies nobody: a component reads it when it is enabled
// again, or when LodMgr::SetLodLevel tells all of them.
class ZundaLodMgr : public BSingleton<ZundaLodMgr> {
 public:
  ZundaLodLevel LodLevel() const { return m_lodLevel; }
  void SetLodLevel(ZundaLodLevel level) { m_lodLevel = level; }

 private:
  ZundaLodLevel m_lodLevel = ZundaLodLevel::LowLevel;
};

// Shows its nodes by the level: those for medium above low, those for high above medium.
class LodBehaviour : public Component {
 public:
  using Nodes = std::vector<Handle<Node>>;
  static void Fields(auto&& visit) {
    visit(Field{"medium", &LodBehaviour::m_mediemObjects}, Field{"high", &LodBehaviour::m_highObjects});
  }
  Nodes m_mediemObjects;
  Nodes m_highObjects;

  void OnLodLevelChg();
  static ZundaLodLevel GetLodlevel() { return ZundaLodMgr::Instance().LodLevel(); }
  void ShowMediemObjects(bool show) { Show(m_mediemObjects, show); }
  void ShowHighObjects(bool show) { Show(m_highObjects, show); }

  void Awake() override { OnLodLevelChg(); }
  void OnEnable() override;

 protected:
  static void Show(const Nodes& nodes, bool show);

 private:
  ZundaLodLevel m_currLodLevel = ZundaLodLevel::InvalLevel;
};

// Also has nodes for low quality. No level switches these: the component's owner shows and hides them.
class LodBehaviourEx : public LodBehaviour {
 public:
  static void Fields(auto&& visit) {
    LodBehaviour::Fields(visit);
    visit(Field{"low", &LodBehaviourEx::m_lowObjects});
  }
  Nodes m_lowObjects;

  void ShowLowObjects(bool show) { Show(m_lowObjects, show); }
};

// Tells all such components in the scene about a new level, and says how many effects may play at once.
class LodMgr : public Component {
 public:
  // The component lies on a node of its own, which is made on first use.
  static LodMgr& Instance();

  ::LodLevel LodLevel() const { return m_lodLevel; }
  // What is shown then is still decided by the level of ZundaLodMgr.
  void SetLodLevel(::LodLevel level);
  int32_t MaxEffectNum() const;

 private:
  ::LodLevel m_lodLevel = ::LodLevel::HighLevel;
};

enum class SceneGroupType : int32_t { GroupStaticBatch, GroupStream };
constexpr std::array<std::string_view, 2> EnumNames(SceneGroupType) { return {"static_batch", "stream"}; }

// Marks how a group of nodes is put together or loaded. It holds data only.
struct SceneGroupConfig : Component {
  static void Fields(auto&& visit) {
    visit(Field{"type", &SceneGroupConfig::m_groupType},
          Field{"stream_distance", &SceneGroupConfig::m_streamDistance},
          Field{"visible_distance", &SceneGroupConfig::m_visibleDistance});
  }
  SceneGroupType m_groupType = SceneGroupType::GroupStaticBatch;
  float m_streamDistance = 0;
  float m_visibleDistance = 0;
};

void RegisterQualityComponents();
