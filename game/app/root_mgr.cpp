/*
 * Makes and keeps named top nodes. RootMgr owns a Root per name, but a Root only holds handles to
 * its node and canvas, which can end before it; CreateRoot checks for that and puts a new Root in
 * place of the old.
 */
#include "game/app/root_mgr.h"

#include "core/resources/vq_resources.h"
#include "engine/ui/canvas.h"
#include "game/app/game_layer.h"

Root::Root(const std::string& rootName, bool isUi, Node* parent) : m_obj(new Node(rootName, parent)) {
  if (!parent) m_obj->EnterScene();
  if (!isUi) {
    m_obj->SetWorldPosition({});
    return;
  }
  m_obj->Layer = GameLayer::UILayer;
  m_obj->AddRect();  // in the middle of its parent
  m_canvas = &m_obj->Add<Canvas>();
}

void Root::SetSortingOrder(int32_t order) {
  // Only roots made with isUi have a canvas; for others this does nothing.
  if (m_canvas) m_canvas->SortingOrder = order;
}

void Root::SetAnchor() {
  Rect& rect = m_obj->AddRect();
  rect.AnchorMin = {0.5f, 0};
  rect.AnchorMax = {0.5f, 1};
  rect.SetOffsets({0, 0}, {0, 0});
}

void Root::OnDestroy() { VqResources::DestroyObject(m_obj); }

Root& RootMgr::CreateRoot(const std::string& rootName, bool isUi, Node* parent) {
  // A new name gets an empty entry here. References handed out stay good while other roots come
  // and go, but not once this one is made anew.
  std::unique_ptr<Root>& root = m_roots[rootName];
  if (!root || !root->RooTransform()) root = std::make_unique<Root>(rootName, isUi, parent);
  return *root;
}

void RootMgr::DestroyRoot(const std::string& rootName) {
  auto found = m_roots.find(rootName);
  if (found == m_roots.end()) return;
  found->second->OnDestroy();
  m_roots.erase(found);
}
