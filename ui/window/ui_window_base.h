// The common base of windows (UIWindow) and of what stands in them (UIWindowWidget): how they are made, shown,
// updated and destroyed, and how they make widgets of their own.
//
//   struct MailUI : Bound<MailUI, MailUIView, UIWindow> {
//     void OnCreate() override { ShowAll(m_rows, mails, m_tfRoot, m_itemMail); }
//     std::vector<Handle<MailItem>> m_rows;
//   };
//
// Widgets never come a frame later: when the call that makes one returns, it is there and shown.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/routine/coroutine_mgr.h"
#include "core/time/game_timer.h"
#include "engine/ui/binding.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_base.h"
#include "ui/window/ui_fit.h"

class Image;
class UIManager;

enum class UIWindowBaseType : int32_t { None, Window, Widget };

class UIWindowBase : public UIBase {
 public:
  // What the caller does with the new widget. It runs before the call that makes it returns: it needs no owner.
  template <class T>
  using Created = std::function<void(Handle<T>)>;

  // --- For each class to fill in, in the order of their calls.

  virtual void ScriptGenerator() {}     // binds the fields of the layout; Bound does it
  virtual void BindMemberProperty() {}  // makes the widgets of the bound nodes
  virtual void RegisterEvent() {}       // AddUIEvent
  virtual void OnCreate() {}
  virtual void OnFirstVisible() {}
  virtual void OnVisible() {}  // also when it was visible already: the opening calls it twice
  virtual void OnUpdate() { m_hasOverrideUpdate = false; }  // every frame while visible
  virtual void OnSortingOrderChg() {}
  virtual void OnHidden() {}
  virtual void OnDestroy() {}  // its nodes and widgets are still there

  virtual UIWindowBaseType BaseType() const { return UIWindowBaseType::None; }

  // --- Life

  void Show(bool visible);
  bool Visible() const { return m_visible; }
  void Destroy();

  UIWindowBase* Parent() const { return m_parent; }
  UIManager* UIMgr() const;  // of the window that the widget stands in; null without one

  // --- Nodes and components below this window or widget; none when they are missing

  Handle<Node> FindChild(std::string_view path) const { return FindChild(m_go, path); }
  static Handle<Node> FindChild(Handle<Node> transform, std::string_view path) { return transform->Find(path); }
  template <class C>
  Handle<C> FindChildComponent(std::string_view path) const {
    return FindChildComponent<C>(m_go, path);
  }
  template <class C>
  static Handle<C> FindChildComponent(Handle<Node> transform, std::string_view path) {
    Node* child = transform->Find(path);
    return child ? child->Get<C>() : nullptr;
  }

  // Ends with the window.
  GameCoroutine StartCoroutine(std::string_view name, Routine routine);
  void StopCoroutine(GameCoroutine cort) { CoroutineMgr::Instance().StopCoroutine(cort); }

  // --- Later, after so many seconds, or again and again, until the window closes. With ...Real these are seconds
  // of real time, which goes on while the game stands still. The name is for error reports.
  //
  //   After<&MailUI::Close>("MailUI.Close", 3);
  //   m_hides = AfterReal("MailUI.Tip", 0.5f, [this] { m_goTip->SetActive(false); });
  template <auto Method>
  Handle<GameTimer> After(std::string_view source, float seconds) {
    return GameTimerMgr::Instance().CreateOnceTimer(source, seconds, Own<Method>());
  }
  template <auto Method>
  Handle<GameTimer> AfterReal(std::string_view source, float seconds) {
    return GameTimerMgr::Instance().CreateUnscaleOnceTimer(source, seconds, Own<Method>());
  }
  template <auto Method>
  Handle<GameTimer> Every(std::string_view source, float seconds) {
    return GameTimerMgr::Instance().CreateLoopTimer(source, seconds, Own<Method>());
  }
  template <auto Method>
  Handle<GameTimer> EveryReal(std::string_view source, float seconds) {
    return GameTimerMgr::Instance().CreateUnscaleLoopTimer(source, seconds, Own<Method>());
  }
  Handle<GameTimer> After(std::string_view source, float seconds, std::function<void()> call);
  Handle<GameTimer> AfterReal(std::string_view source, float seconds, std::function<void()> call);
  static void EndTimer(Handle<GameTimer> timer) { GameTimerMgr::Instance().DestroyTimer(timer); }  // null is fine

  // --- What changes

  // The method runs before the next frame that the player sees: once, however many of these events have come.
  //
  //   RefreshOn<&MailUI::Refresh>(IMailUI_Event::UpdateMail, IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  template <auto Method, class... Events>
  void RefreshOn(Events... events) {
    (AddUIEvent<&UIWindowBase::RefreshSoon<Method>>(events), ...);
  }
  template <auto Method>
  void RefreshOnMoney() {
    AddMoneyEvent<&UIWindowBase::RefreshSoon<Method>>();
  }
  template <auto Method>
  void RefreshSoon() {
    RefreshSoon(Own<Method>());
  }

  // --- Widgets. Each answers none when the node, template or layout is missing.

  // On a node that the layout has already.
  template <class T>
  Handle<T> CreateWidget(Handle<Node> goRoot, bool visible = true);
  template <class T, class View>
  Handle<T> CreateWidget(Item<View> goRoot, bool visible = true);
  template <class T>
  Handle<T> CreateWidget(std::string_view goPath, bool visible = true);

  // On a copy of a template, below `parent` or below this window's or widget's own root.
  template <class T>
  Handle<T> CreateWidgetByPrefab(Handle<Node> goPrefab, Handle<Node> parent = nullptr, bool visible = true);
  template <class T, class View>
  Handle<T> CreateWidgetByPrefab(Item<View> goPrefab, Handle<Node> parent = nullptr, bool visible = true);

  // From a layout: "UI/MailItem" for the class MailItem.
  template <class T>
  Handle<T> CreateWidgetByResPath(std::string_view resPath, Handle<Node> parent = nullptr, bool visible = true);
  template <class T>
  Handle<T> CreateWidgetByType(Handle<Node> parent = nullptr, bool visible = true);
  template <class T>
  Handle<T> CreateWidgetByType(std::string_view goPath, bool visible = true);
  template <class T>
  Handle<T> CreateWidgetByType(Handle<Node> parent, std::string_view goPath, bool visible = true);

  // As above, with a callback, which runs only when the widget was made.
  template <class T>
  Handle<T> AsyncCreateWidgetByResPath(std::string_view resPath, Handle<Node> parent, bool visible = true,
                                       const Created<T>& onCreated = {});
  template <class T>
  Handle<T> AsyncCreateWidgetByType(Handle<Node> parent, bool visible = true, const Created<T>& onCreated = {});

  // A widget for each entry, which shows it; those that are there already are used again. `fill` is a method or a
  // function that does more than Show(entry). Without a template they are made by type.
  //
  //   ShowAll(m_rows, mails, m_tfRoot, m_itemMail);
  //   ShowAll(m_tabs, kPages, m_tfTabs, m_itemTab, [&](MailTab& tab, auto& page) { tab.Init(page, m_page); });
  //   ShowAll(m_days, days, m_tfDays, m_itemDay, [&](auto& item, auto& day, int32_t place) { ... });
  template <class T, class L, class Prefab, class F>
  void ShowAll(std::vector<Handle<T>>& widgets, const L& entries, Handle<Node> parent, Prefab prefab, F fill);
  template <class T, class L, class F>
  void ShowAll(std::vector<Handle<T>>& widgets, const L& entries, Handle<Node> parent, F fill) {
    ShowAll(widgets, entries, parent, Handle<Node>(), fill);
  }
  template <class T, class L, class View>
  void ShowAll(std::vector<Handle<T>>& widgets, const L& entries, Handle<Node> parent, Item<View> prefab) {
    ShowAll(widgets, entries, parent, prefab, [](T& widget, const auto& entry) { widget.Show(entry); });
  }
  // Makes the list `tarNum` long: with copies of the template, or by type without one. With justHideUnuse nothing
  // is destroyed: those from tarNum on are hidden, the others shown.
  template <class T>
  void AdjustIconNum(std::vector<Handle<T>>& listIcon, int32_t tarNum, Handle<Node> parent,
                     Handle<Node> prefab = nullptr, bool justHideUnuse = false);
  template <class T, class View>
  void AdjustIconNum(std::vector<Handle<T>>& listIcon, int32_t tarNum, Handle<Node> parent, Item<View> prefab,
                     bool justHideUnuse = false);
  // Destroys the widgets from tarNum on.
  template <class T>
  void RemoveUnuseItem(std::vector<Handle<T>>& listIcon, int32_t tarNum);

  // --- Effects, which go with the window. None for an unknown one.

  Handle<UIEffectGo> CreateUIEffect(uint32_t effectId, Handle<Node> parent);
  Handle<UIEffectGo> CreateUIEffect(std::string_view path, Handle<Node> parent);
  void DestroyUIEffect(Handle<UIEffectGo> go) { UIEffectHelper::DestroyGoEffect(go); }

  // --- Screen

  // Keeps the rectangle away from cut-outs at the top (reverseFit) and the bottom edge of the screen.
  void SetFit(Handle<Node> rectTsf, bool reverseFit = false, float spacingNum = 0, bool bottomFit = false,
              float bottomSpacingNum = 0);
  void RefreshFit();
  std::vector<Handle<Image>> ImageStretchList;  // backgrounds that cover screens of every shape

  // --- For the tree of widgets and the manager

  void AddChild(UIWindowBase* child);
  void RmvChild(UIWindowBase* child);
  void MarkListChanged();
  // False when neither this widget nor any widget inside it wants further updates.
  bool Update();

 protected:
  // False without a node.
  bool CreateBase(Node* go);
  // Runs the four calls that fill a new window or widget. False when one has closed it. An error destroys it.
  bool FillNew();
  void RefreshVisible();
  void AnnounceSortingOrder();

  UIWindowBase* m_parent = nullptr;
  UIManager* m_ownUIManager = nullptr;  // set for windows only
  bool m_visible = false;
  bool m_firstVisible = false;
  bool m_sortingDirty = false;  // the order changed while the window was hidden

 private:
  using Children = std::vector<UIWindowBase*>;

  template <class T>
  static Handle<T> Keep(T* widget, bool isMade) {
    if (!isMade) widget->Destroy();
    return isMade ? widget : nullptr;
  }
  template <class T, class View>
  static constexpr void CheckView() {
    static_assert(FitsView<typename T::View, View>(), "the template has the layout of another widget");
  }
  // A method of the class that the window or widget is.
  template <auto Method>
  Delegate<void()> Own() {
    return Delegate<void()>::Of<Method>(static_cast<typename MethodOwner<decltype(Method)>::Type*>(this));
  }
  void RefreshSoon(Delegate<void()> refresh);
  Handle<UIEffectGo> Keep(Handle<UIEffectGo> effect);
  void DoImageStretch();

  Children m_listChild;
  Children m_listUpdateChild;  // those that want updates
  bool m_updateListValid = false;
  bool m_hasOverrideUpdate = true;
  std::vector<Delegate<void()>> m_refreshes;  // those that are due
  std::unique_ptr<UIFit> m_uifit;
  std::vector<Handle<UIEffectGo>> m_listEffectGo;
};

#include "ui/window/create_widget.h"
