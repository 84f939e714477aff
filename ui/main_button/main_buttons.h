// The buttons of the main screen that lead to the features, and the pages of its tabs. Each feature adds its own:
//
//   void InGame_mail() {
//     AddMainButton(FuncType::FUNC_TYPE_MAIL, {MainButtonPlace::More, 10},
//                   {.Click = [] { UISys::Mgr().ShowWindowAsync<MailUI>(); }});
//     // a class, for a button with logic of its own:
//     AddMainButton<MainLvRankUIBtn>(FuncType::FUNC_TYPE_RANK, {MainButtonPlace::TopRight, 50});
//     AddMainPage<PlantPage>(GameMainButton::BtnPlant);
//   }
//
// Its name and icon are those of its function (FuncOpenConfig), and so is its red point (AddRedPoint).
#pragma once

#include <functional>

#include "config/rows/function.h"
#include "game/player/features.h"
#include "game/text/time_util.h"
#include "ui/main_button/main_button_ui.h"
#include "ui/window/ui_event_item.h"

struct UISpineWidget;

struct MainLevelPageBtnBase
    : Bound<MainLevelPageBtnBase, MainLevelPageBtnBaseView, UIEventItem<MainLevelPageBtnBase>> {
  using FuncType = ResDef::FuncType;

  // --- For each button to fill in

  // The button is there as soon as its function is open; this may hide it again.
  virtual bool IsShown() { return true; }
  virtual void OnClick() {}
  // When the layout is there, before it's shown. A class calls this one first, then changes what it wants to.
  virtual void Init(FuncType funcType);
  virtual void InitIcon(bool isIconNativeSize = false);
  virtual void InitName();
  virtual void RefreshFestivalIcon();
  virtual void EndTimeShow() { StopTimer(); }  // the count-down has ended

  void RegisterEvent() override;
  void OnDestroy() override;

  // --- For the main screen

  // Asks again whether it is shown: when functions or activities open, and after the events of its feature.
  void CheckFuncOpen() { m_go->SetActive(IsShown()); }
  void SetTopRightFit();  // the names of the buttons at the top right

  FuncType FType{};

 protected:
  void SetIcon(const std::string& iconName, bool isIconNativeSize = false);
  void SetName(std::string_view name) { m_textName->SetText(name); }
  void SetNameShow(bool isShown);
  // A moving model in place of the icon. A second call changes nothing.
  void InitModel(const std::string& modelPath);

  // How its time reads, from a day on, and whether its name stays above it.
  struct TimeLook {
    FormatTimeType Days = FormatTimeType::DayToHourMinSecType;
    bool KeepsName = false;
  };
  TimeLook m_timeLook;  // before Init
  // Seconds, shown in place of the name until they are over.
  void InitTime(int32_t time);
  void StopTimer() { EndTimer(m_gameTimer); }
  void ResetTimer();
  int32_t LeftTime() const { return m_time; }

 private:
  void RunClick(Handle<MainLevelPageBtnBase>) { OnClick(); }
  void UpdateLeftTime();
  void UpdateLeftTimeShow();

  Ptr<const ResDef::FuncOpenConfig> m_cfg;
  int32_t m_time = 0;
  int64_t m_end = 0;  // by the server's clock, which goes on while the program is stopped
  Handle<GameTimer> m_gameTimer;
  Handle<UISpineWidget> m_uiSpine;
};

// A page of a main tab: made when the tab is shown for the first time, then kept.
struct MainPage : UIWindowWidget {
  // The player is led to one part of the page, for example by a jump.
  virtual void ShowPart(int32_t /*part*/) {}
  // Whether something of the page's own lies over it, which the back key closes first.
  virtual bool IsMenuOpen() { return false; }
  virtual void CloseMenu() {}
};

// Where on the main screen's fight page a button stands.
enum class MainButtonPlace : int32_t {
  TopRight,
  MiddleLeft,
  MiddleRight,
  LowerLeft,
  LowerRight,
  More,  // the panel that the button FUNC_TYPE_MORE opens
  Match,
  Task
};
// Buttons with a lower order come first; they leave room between them for others.
struct MainButtonSpot {
  MainButtonPlace Place;
  int32_t Order;
};

// --- What the features have added, for the main screen

using MainButtonKind = std::function<Handle<MainLevelPageBtnBase>(
    UIWindowBase& region, Handle<Node> buttonTemplate, Handle<Node> parent)>;
// None when nobody has added it.
const MainButtonKind* FindMainButton(ResDef::FuncType type);
struct AddedMainButton {
  int32_t Order;
  ResDef::FuncType Type;
};
std::vector<AddedMainButton> MainButtonsAt(MainButtonPlace place);  // in their order
// None when nobody has added the button, and while its function is closed.
Handle<MainLevelPageBtnBase> MakeMainButton(ResDef::FuncType type, UIWindowBase& region,
                                            Handle<Node> buttonTemplate, Handle<Node> parent);
// None when nobody has added the page. It has its own layout.
Handle<MainPage> MakeMainPage(GameMainButton tab, UIWindowBase& screen, Handle<Node> parent);

// --- For the features

// A button without logic of its own.
struct PlainMainButton {
  std::function<void()> Click;
  std::function<bool()> IsShown = {};  // always, when empty
  int32_t Sound = 2;
};

namespace main_buttons {
using Listen = std::function<void(MainLevelPageBtnBase&)>;
void Add(ResDef::FuncType type, MainButtonSpot spot, MainButtonKind kind);
void Add(ResDef::FuncType type, MainButtonSpot spot, PlainMainButton button, std::vector<Listen> events);
void AddPage(GameMainButton tab, std::function<Handle<MainPage>(UIWindowBase& screen, Handle<Node> parent)> make);

template <class... A>
Listen AskAfter(EventId<void(A...)> event) {
  return [event](MainLevelPageBtnBase& button) { button.AddUIEvent<&MainLevelPageBtnBase::CheckFuncOpen>(event); };
}
}  // namespace main_buttons

// After each of the events the button is asked again whether it is shown.
template <class... E>
void AddMainButton(ResDef::FuncType type, MainButtonSpot spot, PlainMainButton button, E... events) {
  main_buttons::Add(type, spot, std::move(button), {main_buttons::AskAfter(events)...});
}

template <class T>
void AddMainButton(ResDef::FuncType type, MainButtonSpot spot) {
  main_buttons::Add(type, spot, [type](UIWindowBase& region, Handle<Node> from, Handle<Node> parent) {
    Handle<T> button = region.CreateWidgetByPrefab<T>(from, parent);
    if (button) button->Init(type);
    return Handle<MainLevelPageBtnBase>(button);
  });
}

template <class P>
void AddMainPage(GameMainButton tab) {
  main_buttons::AddPage(tab, [](UIWindowBase& screen, Handle<Node> parent) {
    return Handle<MainPage>(screen.CreateWidgetByType<P>(parent));
  });
}
