// New year, Christmas and others, as the server announces them.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/celebrations/celebration_config_mgr.h"
#include "features/events/celebrations/looks.h"
#include "features/events/celebrations/pages.h"
#include "features/events/celebrations/red_points.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/celebration_config.h"
#include "ui/window/open_window.h"

using ResDef::ActivityType;
using ResDef::FuncType;
using ResDef::QingDianType;

namespace {
constexpr auto kBeast = ActivityType::ACTIVITY_TYPE_SPRING_NIEN;

// It takes two messages to have a theme: the theme itself and at least one entry of its kind. With
// only one of them there is none, as a scene without entries would lead nowhere.
std::optional<CelebrationTheme> ThemeOfCelebration() {
  constexpr int32_t kRules = 20760002, kNewYearRules = 20760011;
  const auto told = WelfareData().GetNowQingDianActTypeCfg();
  if (!told || WelfareData().GetQingDianActCfgsByQingDianType(told->Type).empty()) return {};
  CelebrationTheme theme = ThemeOf(*told);
  const auto own = CelebrationConfigMgr::Instance().GetQingDianActConfig(told->ActivityID);
  // Without a row of its own in the table EndsWith stays empty, which counts as a celebration that
  // has ended.
  if (own) theme.EndsWith = static_cast<ActivityType>(own->ActivityType);
  const auto kind = static_cast<QingDianType>(told->Type);
  theme.Rules = kind == QingDianType::XIN_CHUN_TYPE    ? kNewYearRules
                : kind == QingDianType::SHENG_DAN_TYPE ? kRules
                                                       : 0;
  return theme;
}

// Only these two kinds of celebration have entries that open something.
bool IsAlive(uint32_t kind) {
  const auto type = static_cast<QingDianType>(kind);
  return type == QingDianType::XIN_CHUN_TYPE || type == QingDianType::SHENG_DAN_TYPE;
}
FuncType RedPointOf(const ResDef::QingDianActConfig& row) {
  // OpenCelebration asks the same, so an entry that does nothing when tapped doesn't draw the eye
  // with a red point either.
  if (!IsAlive(row.Type)) return {};
  switch (static_cast<ActivityType>(row.ActivityType)) {
    case ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING: return FuncType::FUNC_TYPE_CELE_ZHANLING;
    case ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ: return FuncType::FUNC_TYPE_CELE_LEICHONG;
    case ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE: return FuncType::FUNC_TYPE_CELE_ZHUANPAN;
    case ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN: return kAllPagesRed;
    // The beast and the days with a charge end up here and have no red point on their entries.
    default: return {};
  }
}

// The beast of the new year has an entry even when the server doesn't name it.
List<CelebrationEntry> EntriesOfCelebration() {
  List<CelebrationEntry> entries;
  // The server only names an entry; its look comes from the table. An id that the table doesn't
  // know gives null and is left out: told 153 and 138 with a row for 153 alone, the scene has one
  // entry.
  const auto add = [&](Ptr<const ResDef::QingDianActConfig> row) {
    if (row) entries.push_back(EntryOf(*row, RedPointOf(*row)));
  };
  const auto theme = WelfareData().GetNowQingDianActTypeCfg();
  if (!theme) return entries;
  const auto& told = WelfareData().GetQingDianActCfgsByQingDianType(theme->Type);
  for (const auto& each : told) add(CelebrationConfigMgr::Instance().GetQingDianActConfig(each->ActivityID));
  // This looks at what was told, not at what was added. A beast that the server names under an id
  // without a row therefore counts as named and isn't added below.
  const bool isNamed = std::any_of(told.begin(), told.end(), [](const auto& each) {
    return static_cast<ActivityType>(each->ActivityType) == kBeast;
  });
  if (!isNamed && ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kBeast)) {
    // No id was told for the beast, so its row is found by activity and kind. The kind is the new
    // year's whatever the theme is, and the entry comes last.
    add(CelebrationConfigMgr::Instance().GetQingDianActConfig(static_cast<uint32_t>(kBeast),
                                                              static_cast<uint32_t>(QingDianType::XIN_CHUN_TYPE)));
  }
  return entries;
}

// --- what an entry opens

void OpenBeast() {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_SPRING_NIEN, true)) return;
  if (!ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kBeast)) return ShowTip(texts::kNotOpenYet);
  OpenFullWindow("NianBeastUI");
}
void OpenPage(CelebrationSubPageType page) { GameEvent::Get<IWelfareUI>().ShowCelebrationSubUI(page); }

void OpenCelebration(const CelebrationEntry& entry) {
  if (!IsAlive(entry.Kind)) return;
  const bool isNewYear = static_cast<QingDianType>(entry.Kind) == QingDianType::XIN_CHUN_TYPE;
  // The beast goes before the general check, because OpenBeast has its own: the function first,
  // then the activity with its delay, and another tip.
  if (isNewYear && entry.Activity == kBeast) return OpenBeast();
  if (!ActivityDataMgr::Instance().IsActivtyOpen(entry.Activity)) return ShowTip(kNothingOn);
  switch (entry.Activity) {
    case ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING: return OpenPage(CelebrationSubPageType::ZhanLing);
    case ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ: return OpenPage(CelebrationSubPageType::LeiChong);
    case ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN: return OpenPage(CelebrationSubPageType::SevenDayLogin);
    case ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE:
      // The turntable isn't among kCelebrationTabs, so it can't be opened as a page and has a call
      // of its own.
      return GameEvent::Get<IWelfareUI>().ShowNewYearTurnTable(static_cast<NewYearTurnType>(0));
    case ActivityType::ACTIVITY_TYPE_SPRING_BUQI_LIANXU_KJ_ACT:
      // At Christmas this entry passes the checks above and still opens nothing.
      if (isNewYear) OpenPage(CelebrationSubPageType::TurntableExchange);
      return;
    default: return;
  }
}

// ActivityTab holds its page as a number, since celebrations and co-branded events have different
// enums for theirs.
constexpr int32_t IdOf(CelebrationSubPageType page) { return static_cast<int32_t>(page); }
// Each row ties a page to its function, its activity and the widget that fills it. Go by the
// widget rather than the page's name: TurntableExchange is bound to the days with a charge.
// kCelebration.Tabs is a span that only points here, so the array has to live as long as the
// program.
const ActivityTab kCelebrationTabs[] = {
    {.Page = IdOf(CelebrationSubPageType::SevenDayLogin),
     .Function = FuncType::FUNC_TYPE_CELE_SEVENDAYLOGIN,
     .Activity = ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN,
     .Bind = &BindPage<CelebrationSignInUI>},
    {.Page = IdOf(CelebrationSubPageType::LeiChong),
     .Function = FuncType::FUNC_TYPE_CELE_LEICHONG,
     .Activity = ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ,
     .Bind = &BindPage<CelebrationLeiChongPage>},
    {.Page = IdOf(CelebrationSubPageType::ZhanLing),
     .Function = FuncType::FUNC_TYPE_CELE_ZHANLING,
     .Activity = ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING,
     .Bind = &BindPage<CelebrationZhanLingUI>},
    {.Page = IdOf(CelebrationSubPageType::TurntableExchange),
     .Function = FuncType::FUNC_TYPE_CELE_EVERY_DAY_LEICHONG,
     .Activity = ActivityType::ACTIVITY_TYPE_SPRING_BUQI_LIANXU_KJ_ACT,
     .Bind = &BindPage<CelebrationSevenDayCharge>},
};
}  // namespace

const Celebration kCelebration{&ThemeOfCelebration, &EntriesOfCelebration, &OpenCelebration, kCelebrationTabs,
                               &IWelfareUI_Event::OnUpdateQingDianCfg};

CelebrationZhanLingUI::CelebrationZhanLingUI()
    : FestivalPassPage({.Activity = ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING}) {}
