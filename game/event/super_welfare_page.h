// The pages of the window with privileges that can be bought, and who asks for it (IWelfareUI.ShowSuperWelfareUI).
#pragma once

#include <cstdint>

enum class SuperWelfarePageType : int32_t { None, MonthlyCard, GrowFund, AdCard, WXLaXin };
enum class SuperWelfareUIScene : int32_t { Normal, Battle };  // a battle offers the ad-free card alone
