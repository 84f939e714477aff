/*
 * Checks when a component looks at the level again, and that nodes can be assigned by name. The
 * fixture builds a model with one node for medium and one for high quality, and Shown tells which
 * of them are switched on.
 */
#include "core/quality/lod.h"

#include <gtest/gtest.h>

#include "engine/scene/node.h"

namespace {
struct LodTest : testing::Test {
  Node* m_model = new Node("Model");
  Node* m_medium = new Node("Medium", m_model);
  Node* m_high = new Node("High", m_model);
  // The derived type is needed for the field "low" in the last test.
  LodBehaviour& m_detail = m_model->Add<LodBehaviourEx>();

  LodTest() {
    // The lists are filled before the model enters the scene, so the first look at the level finds
    // them. The empty handle stands for a node that is gone and must be skipped.
    m_detail.m_mediemObjects = {nullptr, m_medium};
    m_detail.m_highObjects = {m_high};
    m_model->EnterScene();
  }
  std::string Shown() const {
    return std::string(m_medium->ActiveSelf() ? "medium " : "") + (m_high->ActiveSelf() ? "high" : "");
  }
};

TEST_F(LodTest, LooksWhenItIsEnabledAgain) {
  EXPECT_EQ(Shown(), "") << "the level is low at first";
  ZundaLodMgr::Instance().SetLodLevel(ZundaLodLevel::HighLevel);
  EXPECT_EQ(Shown(), "");
  m_model->SetActive(false);
  m_model->SetActive(true);
  EXPECT_EQ(Shown(), "medium high");
}

TEST_F(LodTest, TheManagerPassesChangesOn) {
  LodMgr& manager = LodMgr::Instance();
  EXPECT_EQ(manager.MaxEffectNum(), 16);
  ZundaLodMgr::Instance().SetLodLevel(ZundaLodLevel::MediumLevel);
  // The manager is at high from the start, so this returns before it tells the components. The
  // step to low does reach them, and they read medium.
  manager.SetLodLevel(LodLevel::HighLevel);
  EXPECT_EQ(Shown(), "") << "nothing changed for the manager";
  manager.SetLodLevel(LodLevel::LowLevel);
  EXPECT_EQ(Shown(), "medium ") << "what is shown follows the global level";
  EXPECT_EQ(LodMgr::Instance().MaxEffectNum(), 6);
}

TEST_F(LodTest, ATemplateNamesItsNodes) {
  struct Names : NodeNames {
    Node* Model;
    Node* Find(std::string_view name) const override { return Model->Find(name); }
  } names;
  names.Model = m_model;
  // The names are split at the comma, the space is dropped, and their order is kept.
  TypeOf<LodBehaviourEx>().Set(m_detail, "medium", "High, Medium", names);
  EXPECT_EQ(m_detail.m_mediemObjects, (LodBehaviour::Nodes{m_high, m_medium}));
  EXPECT_THROW(TypeOf<LodBehaviourEx>().Set(m_detail, "low", "High,Nobody", names), GameError);
}
}  // namespace
