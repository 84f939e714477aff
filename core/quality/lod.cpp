/*
 * Shows and hides optional nodes by the level of ZundaLodMgr. LodMgr keeps a level of its own,
 * which sets the number of effects; a change of it makes the components read the other level
 * again. So that one has to be set first.
 */
#include "core/quality/lod.h"

#include "engine/scene/node.h"
#include "engine/scene/scene.h"

void LodBehaviour::OnLodLevelChg() {
  m_currLodLevel = GetLodlevel();
  ShowMediemObjects(m_currLodLevel > ZundaLodLevel::LowLevel);
  ShowHighObjects(m_currLodLevel > ZundaLodLevel::MediumLevel);
}

void LodBehaviour::OnEnable() {
  // Catches up with a level that was set while the component was disabled.
  if (GetLodlevel() != m_currLodLevel) OnLodLevelChg();
}

void LodBehaviour::Show(const Nodes& nodes, bool show) {
  for (const Handle<Node>& node : nodes) {
    if (node) node->SetActive(show);
  }
}

LodMgr& LodMgr::Instance() {
  // Once the node is destroyed the handle is empty, and a new manager starts at high again.
  static Handle<LodMgr> instance;
  if (!instance) {
    Node* node = new Node("LodMgr");
    node->EnterScene();
    instance = &node->Add<LodMgr>();
  }
  return *instance;
}

void LodMgr::SetLodLevel(::LodLevel level) {
  if (level == m_lodLevel) return;
  m_lodLevel = level;
  // A copy, because showing nodes can run code that changes the scene's list.
  for (Node* top : std::vector<Node*>(Scene::TopNodes())) {
    for (LodBehaviour* detail : top->GetAll<LodBehaviour>(false)) detail->OnLodLevelChg();
  }
}

int32_t LodMgr::MaxEffectNum() const {
  if (m_lodLevel == ::LodLevel::HighLevel) return 16;
  return m_lodLevel == ::LodLevel::MediumLevel ? 10 : 6;
}

void RegisterQualityComponents() {
  RegisterComponent<LodBehaviour>();
  RegisterComponent<LodBehaviourEx>();
  RegisterComponent<SceneGroupConfig>();
}
