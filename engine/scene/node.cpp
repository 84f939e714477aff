/*
 * Keeps the tree of nodes and what follows from it: places in the world, active flags, copies and
 * destruction, and also the scene's list of top nodes. Parent and child lists change through
 * Attach and Detach, and Attach ends in UpdateActive, which passes a changed state down to
 * components and children. A node is active only when its own flag is on and its parent is active
 * or, without a parent, when it is in the scene. World places are not stored but computed up the
 * parents on each call.
 */
#include "engine/scene/node.h"

#include <algorithm>

#include "base/console.h"
#include "engine/scene/scene.h"

Node::Node(std::string_view name, Node* parent) : Name(name) {
  if (!parent) return;
  Layer = parent->Layer;
  Attach(parent, -1);
}

// --- place

Vec3 Node::Position() const {
  if (!m_rect) return m_position;
  const Rect* above = m_parent ? m_parent->GetRect() : nullptr;
  // Without a parent rectangle the size is zero, so the anchors drop out and Anchored alone gives
  // the place.
  return above ? PositionIn(m_parent->Size(), above->Pivot) : PositionIn({}, {0.5f, 0.5f});
}

void Node::SetPosition(Vec3 position) {
  // The place moves one to one with Anchored, so adding the difference is enough: at x 10 with
  // Anchored 3, asking for 15 makes it 8. For a rectangle, m_position then matters only for its z.
  if (m_rect) m_rect->Anchored = m_rect->Anchored + position.XY() - Position().XY();
  m_position = position;
}

Placement Node::World() const {
  return Place(m_parent ? m_parent->World() : Placement(), Position(), Rotation, Scale);
}

Quat Node::WorldRotation() const { return m_parent ? m_parent->WorldRotation() * Rotation : Rotation; }

void Node::SetWorldPosition(Vec3 position) {
  SetPosition(m_parent ? m_parent->World().Inverse(position) : position);
}

Rect& Node::AddRect() {
  if (!m_rect) m_rect = std::make_unique<Rect>();
  return *m_rect;
}

Vec2 Node::Size() const {
  if (!m_rect) return {};
  return m_rect->SizeIn(m_parent ? m_parent->Size() : Vec2());
}

void Node::WorldCorners(Vec3 (&corners)[4]) const {
  Placement world = World();
  Vec2 size = Size();
  // The node's origin is its pivot, so a size of 200 with pivot 0.5 runs from -100 to 100. Without
  // a rectangle all four corners fall on the origin.
  Vec2 low = m_rect ? size * m_rect->Pivot * -1 : Vec2();
  Vec2 high = low + size;
  corners[0] = world.Point(low);
  corners[1] = world.Point({low.x, high.y});
  corners[2] = world.Point(high);
  corners[3] = world.Point({high.x, low.y});
}

// --- active

void Node::SetActive(bool on) {
  if (m_activeSelf == on) return;
  m_activeSelf = on;
  UpdateActive();
}

void Node::UpdateActive() {
  bool active = m_activeSelf && (m_parent ? m_parent->m_active : m_inScene);
  if (active == m_active) return;
  // Set before the loops, because the children read it from their parent. If a callback switches
  // this node back, the nested call has already told the others, and the loops here stop.
  m_active = active;
  // OnEnable and OnDisable may add, move and destroy: so this walks by index and looks again each time.
  for (size_t i = 0; i < m_components.size() && m_active == active; ++i) m_components[i]->UpdateRunning();
  for (size_t i = 0; i < m_children.size() && m_active == active; ++i) m_children[i]->UpdateActive();
}

void Node::EnterScene(bool persistent) {
  if (m_parent) SetParent(nullptr);
  m_persistent = persistent;
  // SetParent above may already have put the node into the scene. Going on would list it twice
  // among the top nodes.
  if (m_inScene) return;
  m_inScene = true;
  Scene::s_topNodes.push_back(this);
  UpdateActive();
}

// --- tree

void Node::Attach(Node* parent, int32_t index) {
  m_parent = parent;
  if (parent) {
    std::vector<Node*>& places = parent->m_children;
    size_t place = index < 0 ? places.size() : std::min<size_t>(index, places.size());
    places.insert(places.begin() + static_cast<ptrdiff_t>(place), this);
  }
  // Detach leaves m_active as it was, so a move between two active parents is no change here and
  // no component is disabled and enabled again.
  UpdateActive();
}

void Node::Detach() {
  std::vector<Node*>& places = m_parent ? m_parent->m_children : Scene::s_topNodes;
  std::erase(places, this);
  m_parent = nullptr;
  m_inScene = false;
}

void Node::SetParent(Node* parent, bool keepWorld, int32_t index) {
  for (Node* above = parent; above; above = above->m_parent) {
    if (above == this) throw GameError("node " + Name + " can't lie below itself");
  }
  // Read before Detach, while the old parents still count.
  Placement before = World();
  Quat rotation = WorldRotation();
  bool wasActive = m_active;
  Detach();
  if (!parent && wasActive) {
    m_inScene = true;
    Scene::s_topNodes.push_back(this);
  }
  Attach(parent, index);
  if (!keepWorld) return;
  Placement above = parent ? parent->World() : Placement();
  SetPosition(above.Inverse(before.origin));
  Rotation = parent ? parent->WorldRotation().Inverse() * rotation : rotation;
  // The lengths of the axes are the world scale, so dividing by the new parent's gives the own
  // one. Lengths lose the sign, which is therefore taken from the old Scale. A parent axis of
  // length 0 gives 1 instead of a division by zero.
  auto ratio = [](Vec3 a, Vec3 b) { return b.Length() > 0 ? a.Length() / b.Length() : 1.0f; };
  Vec3 sign(Scale.x < 0 ? -1.0f : 1.0f, Scale.y < 0 ? -1.0f : 1.0f, Scale.z < 0 ? -1.0f : 1.0f);
  Scale = sign * Vec3(ratio(before.x, above.x), ratio(before.y, above.y), ratio(before.z, above.z));
}

int32_t Node::Index() const {
  const std::vector<Node*>& places = m_parent ? m_parent->m_children : Scene::s_topNodes;
  return static_cast<int32_t>(std::find(places.begin(), places.end(), this) - places.begin());
}

void Node::SetIndex(int32_t index) {
  std::vector<Node*>& places = m_parent ? m_parent->m_children : Scene::s_topNodes;
  // The place counts in the list without this node: in A, B, C, moving A to 1 gives B, A, C. A
  // node that isn't in the list is left alone.
  if (std::erase(places, this) == 0) return;
  size_t place = std::min<size_t>(std::max(index, 0), places.size());
  places.insert(places.begin() + static_cast<ptrdiff_t>(place), this);
}

Node* Node::Find(std::string_view path) const {
  // Walks the path without Split, which allocates: some callers ask in every frame.
  size_t end = path.find('/');
  auto found = std::find_if(m_children.begin(), m_children.end(),
                            [name = path.substr(0, end)](const Node* child) { return child->Name == name; });
  if (found == m_children.end()) return nullptr;
  // Only the first child of a name is followed: when it lacks the rest of the path, a later one of
  // the same name isn't tried.
  return end == path.npos ? *found : (*found)->Find(path.substr(end + 1));
}

Node* Node::FindBelow(std::string_view name) const {
  for (Node* child : m_children) {
    if (child->Name == name) return child;
    // Goes deep first, so a match below the first child wins over the second child itself.
    if (Node* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

std::string Node::Path() const { return m_parent ? m_parent->Path() + "/" + Name : Name; }

void Node::Visit(const std::function<bool(Node&)>& visit) const {
  if (!visit(const_cast<Node&>(*this))) return;
  for (size_t i = 0; i < m_children.size(); ++i) m_children[i]->Visit(visit);
}

// --- components

Component& Node::Add(const ComponentType& type) {
  Component* component = type.Make();
  // Node and type must be set before UpdateRunning, which can already call into the component.
  component->m_node = this;
  component->m_type = &type;
  m_components.push_back(component);
  component->UpdateRunning();
  return *component;
}

Node* Node::Clone(Node* parent) const {
  NodeMap map;
  Node* copy = CloneTree(nullptr, map);
  copy->CopyComponents(*this, map);
  // Attached last: the copy may become active here, and its components should then find their
  // fields filled and their handles redirected.
  if (parent) copy->Attach(parent, -1);
  return copy;
}

Node* Node::CloneTree(Node* parent, NodeMap& map) const {
  Node* copy = new Node(Name, parent);
  map.Add(this, copy);
  copy->Layer = Layer;
  copy->Scale = Scale;
  copy->Rotation = Rotation;
  copy->m_position = m_position;
  copy->m_activeSelf = m_activeSelf;
  if (m_rect) copy->AddRect() = *m_rect;
  // Components and children are added in the order of the source, since CopyComponents pairs them
  // by index.
  for (const Component* component : m_components) map.Add(component, &copy->Add(*component->m_type));
  for (const Node* child : m_children) child->CloneTree(copy, map);
  return copy;
}

// Called when the whole tree is copied: a field may point at any part of it.
void Node::CopyComponents(const Node& from, const NodeMap& map) {
  for (size_t i = 0; i < from.m_components.size(); ++i) {
    const Component& source = *from.m_components[i];
    m_components[i]->m_enabled = source.m_enabled;
    source.m_type->Copy(source, *m_components[i], map);
  }
  for (size_t i = 0; i < from.m_children.size(); ++i) m_children[i]->CopyComponents(*from.m_children[i], map);
}

void Node::OnDestroyed() {
  // Goes first, so that components are disabled while the whole tree still stands.
  Guarded(Name, [&] { SetActive(false); });
  while (!m_children.empty()) Destroy(m_children.back());
  while (!m_components.empty()) Destroy(m_components.back());
  // Takes the node out of its parent's list, which is also what lets the parent's loop over its
  // children end.
  Detach();
}

// --- scene

std::vector<Node*> Scene::s_topNodes;

const std::vector<Node*>& Scene::TopNodes() { return s_topNodes; }

Node* Scene::Find(std::string_view path) {
  size_t slash = path.find('/');
  for (Node* top : s_topNodes) {
    if (top->Name != path.substr(0, slash)) continue;
    Node* found = slash == std::string_view::npos ? top : top->Find(path.substr(slash + 1));
    if (found) return found;
  }
  // A path with a slash must start at a top node; only a single name is searched at every depth.
  if (slash != std::string_view::npos) return nullptr;
  for (Node* top : s_topNodes) {
    if (Node* found = top->FindBelow(path)) return found;
  }
  return nullptr;
}

void Scene::Clear() {
  // A copy, because each destroyed node removes itself from s_topNodes.
  std::vector<Node*> going = s_topNodes;
  std::erase_if(going, [](Node* node) { return node->m_persistent; });
  for (Node* node : going) Destroy(node);
}
