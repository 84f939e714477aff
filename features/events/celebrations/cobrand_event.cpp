// The event with another brand.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/celebrations/celebration_config_mgr.h"
#include "features/events/celebrations/cobrand_data_mgr.h"
#include "features/events/celebrations/looks.h"
#include "features/events/celebrations/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICobrandActUI.h"
#include "game/event/game_event.h"
#include "game/text/tips.h"
#include "proto/co_brand.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr uint32_t kDuck = 1;  // the only kind so far whose entries light

std::optional<CelebrationTheme> ThemeOfBrand() {
  constexpr int32_t kRules = 20760011;
  const auto told = CobrandDataMgr::Instance().GetNowCobrandActTypeCfg();
  if (!told) return {};
  CelebrationTheme theme = ThemeOf(*told);
  const auto own = CobrandConfigMgr::Instance().GetCobrandActConfig(told->ActivityID);
  if (own) theme.EndsWith = static_cast<ActivityType>(own->ActivityType);
  theme.Rules = told->Type == kDuck ? kRules : 0;
  return theme;
}

List<CelebrationEntry> EntriesOfBrand() {
  List<CelebrationEntry> entries;
  const auto theme = CobrandDataMgr::Instance().GetNowCobrandActTypeCfg();
  if (!theme) return entries;
  for (const auto& told : CobrandDataMgr::Instance().GetCobrandActCfgsByType(theme->Type)) {
    const auto row = CobrandConfigMgr::Instance().GetCobrandActConfig(told->ActivityID);
    if (!row) continue;
    // The entry of the sign-in is lit for the pass, too.
    const bool isLit = row->Type == kDuck &&
                       static_cast<ActivityType>(row->ActivityType) == ActivityType::ACTIVITY_TYPE_CO_BRAND_LOGIN;
    entries.push_back(EntryOf(*row, isLit ? FuncType::FUNC_TYPE_CO_BRAND_ZHANGLING : FuncType{}));
  }
  return entries;
}

constexpr int32_t IdOf(CobrandSubPageType page) { return static_cast<int32_t>(page); }
const ActivityTab kBrandTabs[] = {
    {.Page = IdOf(CobrandSubPageType::SevenDayLogin),
     .Function = FuncType::FUNC_TYPE_CO_BRAND_QIANDAO,
     .Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_LOGIN,
     .Bind = &BindPage<CobrandSignInPage>},
    {.Page = IdOf(CobrandSubPageType::LeiChong),
     .Function = FuncType::FUNC_TYPE_CO_BRAND_CUMUKJ,
     .Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_CUMU_KJ,
     .Bind = &BindPage<CobrandLeiChongPage>},
    {.Page = IdOf(CobrandSubPageType::ZhanLing),
     .Function = FuncType::FUNC_TYPE_CO_BRAND_ZHANGLING,
     .Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING,
     .Bind = &BindPage<CobrandZhanLingPage>},
    {.Page = IdOf(CobrandSubPageType::TurntableExchange),
     .Function = FuncType::FUNC_TYPE_CO_BRAND_LIANXUKJ,
     .Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_BUQI_LIANXU_KJ_ACT,
     .Bind = &BindPage<CobrandSevenDayChargePage>},
    {.Page = IdOf(CobrandSubPageType::TurnTableCash),
     .Function = FuncType::FUNC_TYPE_CO_BRAND_SHOP,
     .Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_ACT_SHOP,
     .Bind = &BindPage<CobrandTurnTableCashPage>},
};

// The page with the shop has no entry of its own, so it is left out here.
void OpenBrand(const CelebrationEntry& entry) {
  for (const ActivityTab& tab : kBrandTabs) {
    if (tab.Activity != entry.Activity || tab.Page == IdOf(CobrandSubPageType::TurnTableCash)) continue;
    if (!ActivityDataMgr::Instance().IsActivtyOpen(entry.Activity)) return ShowTip(kNothingOn);
    return GameEvent::Get<ICobrandActUI>().ShowCobrandSubUI(static_cast<CobrandSubPageType>(tab.Page));
  }
}
}  // namespace

const Celebration kCobrandEvent{&ThemeOfBrand, &EntriesOfBrand, &OpenBrand, kBrandTabs,
                                &ICobrandActUI_Event::OnUpdateCobrandCfg};

CobrandZhanLingPage::CobrandZhanLingPage()
    : FestivalPassPage({.Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING}) {}
CobrandTurnTableCashPage::CobrandTurnTableCashPage()
    : ExchangePage(ActivityType::ACTIVITY_TYPE_CO_BRAND_ACT_SHOP, FormatTimeType::ChineseDayHourMinSecType) {}
