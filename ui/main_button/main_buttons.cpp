/*
 * Holds what the features have added, buttons by function type and pages by tab, and makes them
 * when the main screen asks. A button is made only while its function is open; it then takes name,
 * icon and red point from that function, and IsShown decides whether it is visible. A count-down
 * keeps its end on the server's clock, and a timer brings the shown seconds up to date.
 */
#include "ui/main_button/main_buttons.h"

#include <algorithm>
#include <map>
#include <memory>

#include "core/package/base_config_info.h"
#include "game/event/ICommUI.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/festival_theme_change_helper.h"

void MainLevelPageBtnBase::RegisterEvent() {
  AddUIEvent<&MainLevelPageBtnBase::RefreshFestivalIcon>(ICommUI_Event::OnActivityOpenChg);
}

void MainLevelPageBtnBase::Init(FuncType funcType) {
  FType = funcType;
  m_cfg = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(funcType));
  FuncOpenMgr::Instance().AddTransform(static_cast<uint32_t>(funcType), m_go);
  BindClickEvent<&MainLevelPageBtnBase::RunClick>(this);
  InitIcon();
  InitName();
  if (BaseConfigInfo::IsOtherLanguageAreaType() && m_textName) {  // names are longer in other languages
    m_textName->Wrap = true;
    m_textName->SmallestSize = 8;
    m_textName->LineSpacing = 0.75f;
    m_textName->Size = 18;
  }
  ShowRedPoint(m_tfRedPoint, funcType);
  // No time is counting yet unless a class has set one, so this hides the time text and its
  // background and settles where the name stands.
  UpdateLeftTimeShow();
}

void MainLevelPageBtnBase::OnDestroy() {
  FuncOpenMgr& functions = FuncOpenMgr::Instance();
  auto type = static_cast<uint32_t>(FType);
  // Another button of the same type may have registered its node since; that entry must survive
  // the end of this one.
  if (functions.GetTransform(type) == m_go) functions.RemoveTransform(type);
}

void MainLevelPageBtnBase::InitIcon(bool isIconNativeSize) {
  if (!m_cfg) return;
  bool hasModel = m_cfg->IconType != 0;
  m_imgIcon->SetActive(!hasModel);
  hasModel ? InitModel(m_cfg->ModelPath) : SetIcon(m_cfg->FuncIcon, isIconNativeSize);
}

// Goes through the virtual InitIcon, so a class that sets its own icon keeps it when activities
// change.
void MainLevelPageBtnBase::RefreshFestivalIcon() { InitIcon(); }

void MainLevelPageBtnBase::SetIcon(const std::string& iconName, bool isIconNativeSize) {
  FestivalThemeChangeHelper::SetSpriteFestivalThemeActTexture(m_imgIcon, iconName, isIconNativeSize);
}

void MainLevelPageBtnBase::InitModel(const std::string& modelPath) {
  // InitIcon runs again with each activity change; without this check each of them would add
  // another model.
  if (m_uiSpine) return;
  m_uiSpine = CreateWidgetByResPath<UISpineWidget>(modelPath, m_tfModeNode);
  if (!m_uiSpine) return;
  constexpr float kPressed = 0.95f;
  m_uiSpine->BindClickEvent(Delegate<void()>::Of<&MainLevelPageBtnBase::OnClick>(this), true, kPressed);
}

void MainLevelPageBtnBase::InitName() {
  if (!m_cfg) return;
  SetNameShow(m_cfg->IsHideName == 0);
  SetName(m_cfg->FuncNameID);
}

void MainLevelPageBtnBase::SetNameShow(bool isShown) {
  if (m_textName) m_textName->SetActive(isShown);
}

void MainLevelPageBtnBase::SetTopRightFit() {
  // Call it after Init, which sets the smallest size to 8 in other language areas and would undo
  // this.
  if (m_textName) m_textName->SmallestSize = 0;
}

void MainLevelPageBtnBase::InitTime(int32_t time) {
  if (!m_textTime) return;
  m_time = time;
  m_end = int64_t{TimeUtil::GetServerSeconds()} + time;
  UpdateLeftTimeShow();
  // A running timer is kept: a second call moves the end but doesn't add a second tick per second.
  if (m_gameTimer) return;
  m_gameTimer = Every<&MainLevelPageBtnBase::UpdateLeftTime>("MainLevelPageBtnBase", 1);
}

void MainLevelPageBtnBase::UpdateLeftTime() {
  // The tick that reaches 0 still shows the name again, and the next one lands here. An
  // EndTimeShow that doesn't stop the timer is called again each second.
  if (m_time < 1) {
    m_time = 0;
    EndTimeShow();
  } else {
    // At 10 with 6 seconds left by the clock it becomes 6; if the clock has stood still or gone
    // back, it becomes 9. The count thus falls with each tick and can't go below 0. The branch
    // guarantees m_time >= 1, which keeps the upper bound from dropping under the lower.
    m_time = static_cast<int32_t>(std::clamp<int64_t>(m_end - TimeUtil::GetServerSeconds(), 0, m_time - 1));
  }
  UpdateLeftTimeShow();
}

void MainLevelPageBtnBase::UpdateLeftTimeShow() {
  if (!m_textTime) return;
  bool counts = m_time > 0;
  m_textTime->SetActive(counts);
  if (m_imgTimeBg) m_imgTimeBg->SetActive(counts);
  // A function whose row hides the name keeps it hidden, also after the count-down.
  SetNameShow((!counts || m_timeLook.KeepsName) && !(m_cfg && m_cfg->IsHideName != 0));
  if (m_timeLook.KeepsName && m_textName) {
    constexpr float kAbove = 27;
    // Measured from the time text and not from the name's present place, so repeated calls don't
    // push the name further up. When the count is over, the name drops to where the time stood.
    const float place = m_textTime->GetNode()->GetRect()->Anchored.y;
    m_textName->GetNode()->GetRect()->Anchored.y = place + (counts ? kAbove : 0);
  }
  if (!counts) return;
  constexpr int32_t kDay = 86400;
  // 86399 seconds still read as hours, minutes and seconds; from 86400 on the button's own look
  // decides.
  m_textTime->SetText(m_time < kDay ? TimeUtil::GetFormatTime(m_time, FormatTimeType::DayToHourMinSecType)
                                    : TimeUtil::GetFormatTime(m_time, m_timeLook.Days));
}

void MainLevelPageBtnBase::ResetTimer() {
  // Ends the count early without calling EndTimeShow.
  StopTimer();
  m_time = 0;
  UpdateLeftTimeShow();
}

namespace {
struct Added {
  MainButtonSpot Spot;
  MainButtonKind Kind;
};
std::map<ResDef::FuncType, Added>& Buttons() {
  // Made at first use and never freed, so features can add buttons in whatever order they start,
  // and nothing depends on the order of destruction at exit.
  static auto* buttons = new std::map<ResDef::FuncType, Added>;
  return *buttons;
}
using MakePage = std::function<Handle<MainPage>(UIWindowBase&, Handle<Node>)>;
std::map<GameMainButton, MakePage>& Pages() {
  static auto* pages = new std::map<GameMainButton, MakePage>;
  return *pages;
}

struct PlainButton : MainLevelPageBtnBase {
  bool IsShown() override { return !m_of->IsShown || m_of->IsShown(); }
  void OnClick() override { m_of->Click(); }
  // Shared by all buttons made from one registration. It must be set before the button is asked
  // whether it is shown or is clicked.
  std::shared_ptr<const PlainMainButton> m_of;
};
}  // namespace

const MainButtonKind* FindMainButton(ResDef::FuncType type) {
  auto found = Buttons().find(type);
  // The pointer stays valid while other types are added, because a std::map doesn't move its
  // entries.
  return found != Buttons().end() ? &found->second.Kind : nullptr;
}

std::vector<AddedMainButton> MainButtonsAt(MainButtonPlace place) {
  std::vector<AddedMainButton> there;
  for (const auto& [type, added] : Buttons()) {
    if (added.Spot.Place == place) there.push_back({added.Spot.Order, type});
  }
  // Buttons of equal order keep the order of the map, which is by function type.
  std::ranges::stable_sort(there, {}, &AddedMainButton::Order);
  return there;
}

Handle<MainLevelPageBtnBase> MakeMainButton(ResDef::FuncType type, UIWindowBase& region,
                                            Handle<Node> buttonTemplate, Handle<Node> parent) {
  const MainButtonKind* kind = FindMainButton(type);
  if (!kind || !FuncOpenMgr::Instance().CheckFuncOpen(type)) return nullptr;
  Handle<MainLevelPageBtnBase> button = (*kind)(region, buttonTemplate, parent);
  // Init is done by now, so IsShown can rely on what it has set up.
  if (button) button->CheckFuncOpen();
  return button;
}

Handle<MainPage> MakeMainPage(GameMainButton tab, UIWindowBase& screen, Handle<Node> parent) {
  auto found = Pages().find(tab);
  return found != Pages().end() ? found->second(screen, parent) : nullptr;
}

void main_buttons::Add(ResDef::FuncType type, MainButtonSpot spot, MainButtonKind kind) {
  // Adding the same type again replaces both its spot and its maker.
  Buttons()[type] = {spot, std::move(kind)};
}

void main_buttons::Add(ResDef::FuncType type, MainButtonSpot spot, PlainMainButton button,
                       std::vector<Listen> events) {
  auto of = std::make_shared<const PlainMainButton>(std::move(button));
  Add(type, spot, [=](UIWindowBase& region, Handle<Node> from, Handle<Node> parent) {
    Handle<PlainButton> made = region.CreateWidgetByPrefab<PlainButton>(from, parent);
    if (!made) return Handle<MainLevelPageBtnBase>();
    made->m_of = of;
    made->ClickSoundName = of->Sound;
    made->Init(type);
    // Comes after m_of is set, since these events end in IsShown, which reads it.
    for (const Listen& listen : events) listen(*made);
    return Handle<MainLevelPageBtnBase>(made);
  });
}

void main_buttons::AddPage(GameMainButton tab,
                           std::function<Handle<MainPage>(UIWindowBase& screen, Handle<Node> parent)> make) {
  Pages()[tab] = std::move(make);
}
