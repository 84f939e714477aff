#include "ui/window/ui_window_base.h"

#include <algorithm>

#include "base/console.h"
#include "core/log/vq_logger.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/screen.h"

// --- life

bool UIWindowBase::CreateBase(Node* go) {
  if (IsCreated()) VqLogger::Fatal("UIBase has created: {0}", m_go->Name);
  if (!go || m_freed || IsCreated()) return false;
  m_destroyed = false;
  m_go = go;
  return true;
}

bool UIWindowBase::FillNew() {
  try {
    for (auto call : {&UIWindowBase::ScriptGenerator, &UIWindowBase::BindMemberProperty,
                      &UIWindowBase::RegisterEvent, &UIWindowBase::OnCreate}) {
      (this->*call)();
      if (m_freed) return false;
    }
  } catch (...) {
    Destroy();
    throw;
  }
  return true;
}

// When the player is typing in this window, that ends now, while everything that hears of it is still whole.
static void EndTyping(const Node* place) {
  Input* field = Input::Edited();
  for (const Node* node = field ? field->GetNode() : nullptr; node; node = node->Parent()) {
    if (node == place) return field->EndEdit();
  }
}
void UIWindowBase::Destroy() {
  if (m_freed) return;
  m_freed = true;
  if (IsCreated()) {
    Guarded(ClassName(), [&] { EndTyping(m_go.Get()); });
    m_destroyed = true;
    ClearAllRegistEvent();
    Guarded(ClassName(), [&] { OnDestroy(); });
    // Effects may lie below other windows, so they are destroyed one by one.
    for (Handle<UIEffectGo> effect : m_listEffectGo) DestroyUIEffect(effect);
    for (UIWindowBase* child : std::exchange(m_listChild, {})) child->Destroy();
    m_listUpdateChild.clear();
    ::Destroy(m_go.Get());
  }
  if (UIWindowBase* parent = std::exchange(m_parent, nullptr)) parent->RmvChild(this);
  // Whoever closes a window often goes on using its fields, so its memory is freed later.
  Retire(this);
}

// --- the tree

UIManager* UIWindowBase::UIMgr() const {
  const UIWindowBase* top = this;
  while (top && !top->m_ownUIManager) top = top->m_parent;
  return top ? top->m_ownUIManager : nullptr;
}

void UIWindowBase::AddChild(UIWindowBase* child) {
  m_listChild.push_back(child);
  MarkListChanged();
}

void UIWindowBase::RmvChild(UIWindowBase* child) {
  if (std::erase(m_listChild, child)) MarkListChanged();
}

void UIWindowBase::MarkListChanged() {
  for (UIWindowBase* each = this; each; each = each->m_parent) each->m_updateListValid = false;
}

GameCoroutine UIWindowBase::StartCoroutine(std::string_view name, Routine routine) {
  if (m_go) return CoroutineMgr::Instance().StartCoroutine(name, std::move(routine), m_go);
  VqLogger::EditorFatal("StartCoroutine {0} failed, BindGo is null", name);
  return nullptr;
}

Handle<GameTimer> UIWindowBase::After(std::string_view source, float seconds, std::function<void()> call) {
  return GameTimerMgr::Instance().CreateOnceTimer(source, seconds, GameTimerAction::Fn(this, std::move(call)));
}
Handle<GameTimer> UIWindowBase::AfterReal(std::string_view source, float seconds, std::function<void()> call) {
  return GameTimerMgr::Instance().CreateUnscaleOnceTimer(source, seconds,
                                                         GameTimerAction::Fn(this, std::move(call)));
}

// --- what is seen

void UIWindowBase::Show(bool visible) {
  if (visible == m_visible) return;
  m_visible = visible;
  RefreshVisible();
}

void UIWindowBase::RefreshVisible() {
  if (m_destroyed) return;
  m_go->SetActive(m_visible);
  MarkListChanged();
  if (!m_visible) return OnHidden();
  if (!m_firstVisible) {
    m_firstVisible = true;
    OnFirstVisible();
  }
  if (std::exchange(m_sortingDirty, false)) AnnounceSortingOrder();
  // OnFirstVisible may have closed or hidden the window.
  if (!m_destroyed && m_visible) OnVisible();
}

void UIWindowBase::AnnounceSortingOrder() {
  for (UIWindowBase* child : Children(m_listChild)) {
    if (child->m_visible) child->AnnounceSortingOrder();
  }
  if (!m_destroyed) OnSortingOrderChg();
}

void UIWindowBase::RefreshSoon(Delegate<void()> refresh) {
  if (std::ranges::find(m_refreshes, refresh) != m_refreshes.end()) return;
  m_refreshes.push_back(std::move(refresh));
  MarkListChanged();
}

bool UIWindowBase::Update() {
  if (!m_visible || m_destroyed) return false;
  if (m_updateListValid) {
    for (size_t i = 0; i < m_listUpdateChild.size(); ++i) m_listUpdateChild[i]->Update();
  } else if (!m_listChild.empty() || !m_listUpdateChild.empty()) {
    // Updates may add, show and remove widgets: then the list is made anew in the next frame.
    m_updateListValid = true;
    m_listUpdateChild = m_listChild;
    std::erase_if(m_listUpdateChild, [](UIWindowBase* child) { return !child->Update(); });
  }
  for (const Delegate<void()>& refresh : std::exchange(m_refreshes, {})) {
    if (!m_destroyed) Guarded(ClassName(), refresh);
  }
  m_hasOverrideUpdate = true;
  if (!m_destroyed) Guarded(ClassName(), [&] { OnUpdate(); });
  return m_hasOverrideUpdate || !m_listUpdateChild.empty();
}

// --- effects

Handle<UIEffectGo> UIWindowBase::Keep(Handle<UIEffectGo> effect) {
  std::erase_if(m_listEffectGo, [](Handle<UIEffectGo> each) { return !each; });
  if (effect) m_listEffectGo.push_back(effect);
  return effect;
}

Handle<UIEffectGo> UIWindowBase::CreateUIEffect(uint32_t effectId, Handle<Node> parent) {
  return Keep(UIEffectHelper::CreateUIEffectGoById(effectId, parent));
}

Handle<UIEffectGo> UIWindowBase::CreateUIEffect(std::string_view path, Handle<Node> parent) {
  return Keep(UIEffectHelper::CreateUIEffectGo(path, parent));
}

// --- the screen

void UIWindowBase::SetFit(Handle<Node> rectTsf, bool reverseFit, float spacingNum, bool bottomFit,
                          float bottomSpacingNum) {
  if (!m_uifit) m_uifit = std::make_unique<UIFit>();
  m_uifit->InitUIFit(rectTsf, reverseFit, spacingNum, bottomFit, bottomSpacingNum);
  m_uifit->SetUIFit();
}

void UIWindowBase::RefreshFit() {
  if (!m_uifit) return;
  m_uifit->SetUIFit();
  DoImageStretch();
}

void UIWindowBase::DoImageStretch() {
  constexpr float kAspect = 0.5625f;  // of the pictures: 9 to 16
  float aspect = Screen::Size().x / Screen::Size().y;
  if (aspect == kAspect) return;
  float scale = aspect < kAspect ? kAspect / aspect : aspect / kAspect;
  for (Handle<Image> image : ImageStretchList) {
    if (image) image->GetNode()->Scale = {scale, scale, 1};
  }
}
