/*
 * Checks the life of named roots and where their nodes come to lie. RootMgr is a singleton that
 * keeps its roots from one test to the next, so the tests use different names.
 */
#include "game/app/root_mgr.h"

#include <gtest/gtest.h>

#include "core/resources/resources_imp.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"

TEST(RootMgrTest, ARootIsMadeOnceAndAgainAfterItsEnd) {
  VqResources::RegistImp(new ResourcesImp);
  RootMgr& roots = RootMgr::Instance();
  Root& tips = roots.CreateRoot("Tips", true);
  Handle<Node> node = tips.RooTransform();
  // isUi is false now, but the root is there already: it keeps its canvas, which the sorting order
  // below relies on.
  EXPECT_EQ(&roots.CreateRoot("Tips", false), &tips);
  tips.SetSortingOrder(7);
  EXPECT_EQ(node->Get<Canvas>()->SortingOrder, 7);
  roots.CreateRoot("Plain").SetSortingOrder(3);
  roots.DestroyRoot("Tips");
  roots.DestroyRoot("never made");
  EXPECT_FALSE(node);
  EXPECT_TRUE(roots.CreateRoot("Tips").RooTransform());
  // Takes the node away without telling RootMgr, whose entry for Tips remains with an empty
  // handle.
  Scene::Clear();
  EXPECT_TRUE(roots.CreateRoot("Tips").RooTransform()) << "another scene has been loaded";
}

TEST(RootMgrTest, OnlyRootsOfWindowsLieInTheMiddleOfTheirParent) {
  VqResources::RegistImp(new ResourcesImp);
  Node* screen = new Node("Screen");
  screen->EnterScene();
  screen->Add<Canvas>();
  Node* parent = new Node("Parent", screen);
  parent->AddRect();
  parent->SetWorldPosition({100, 50, 0});
  RootMgr& roots = RootMgr::Instance();
  EXPECT_EQ(roots.CreateRoot("Bars", true, parent).RooTransform()->WorldPosition(), Vec3(100, 50, 0));
  // Set to the world's origin, though the parent lies at 100, 50.
  EXPECT_EQ(roots.CreateRoot("Drops", false, parent).RooTransform()->WorldPosition(), Vec3(0, 0, 0));
}
