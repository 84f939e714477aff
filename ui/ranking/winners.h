// Who has won what in an activity's draws, in the order of the server.
#pragma once

#include <string>

#include "base/list.h"
#include "ui/item/booty_base_show_data.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/window/ui_loop_list.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

struct Winner {
  std::string RoleName;
  Ref<BootyBaseShowData> Prize;

  std::string PrizeName() const;  // gear with its quality
};
List<Winner> WinnersOf(ResDef::ActivityType activity);

enum class WinnerWords {
  Sentence,      // "Ada has won the legendary crown"
  NameAndPrize,  // "Ada  Crown"
};

// One line that tells of a winner:
//
//   m_itemWinner = WinnerLine         in the layout
//   CreateWidget<WinnerLine>(m_itemWinner)->Follow(ActivityType::ACTIVITY_TYPE_XIANJUN_ACT);
struct WinnerLine : Bound<WinnerLine, WinnerLineView, UILoopItemWidget<WinnerLine>> {
  void RegisterEvent() override;
  // The newest winner of that activity and whoever comes next; a tap shows all of them. Hidden until there is one.
  void Follow(ResDef::ActivityType activity, WinnerWords words = WinnerWords::Sentence);
  // As a row of a list: any text, without a tap.
  void ShowText(std::string_view text);

  void OnClickMoreHistroyBtn();

 private:
  void ShowNewest();

  ResDef::ActivityType m_activity{};
  WinnerWords m_words = WinnerWords::Sentence;
};
