// The page of each mode in the window that shows how a battle ended. The title is there at once, the rest follows.
#pragma once

#include "config/rows/challenge.h"
#include "features/battle/result/result_blocks.h"
#include "ui/tabs/child_page_base.h"

class ResultPage : public ChildPageBase {
 public:
  // `isBattle`: the chapter was fought, not swept.
  virtual void Init(const Ref<net::CSNotifyFinChapter>& result, bool isWin, bool isBattle) = 0;
  bool IsComing() const;  // whether a part of it is still to appear

 protected:
  enum class Time { Game, Real };
  // Calls back after some seconds, unless the page is gone by then.
  void Later(Time time, float seconds, std::function<void()> call);
  void ShowRewards(Item<CommResultRewardComView> place, const net::CSNotifyFinChapter& result, bool isWin,
                   bool isNormalResult, bool showTitle);

 private:
  std::vector<Handle<GameTimer>> m_timers;
};

using MakeResultPage = Handle<ResultPage> (*)(UIWindowBase& owner, Handle<Node> parent);
template <class Page>
Handle<ResultPage> MakePage(UIWindowBase& owner, Handle<Node> parent) {
  return owner.CreateWidgetByType<Page>(parent).Get();
}

// A mode that can be lost has two pages, with the sounds of victory and defeat. Features bring those of their
// modes:
//
//   AddResultPage(ChapterType::CHAPTER_TYPE_PVP, MakePage<PvpWinResultPage>, MakePage<PvpLoseResultPage>);
void AddResultPage(ResDef::ChapterType mode, MakeResultPage won, MakeResultPage lost);

struct ResultPages {
  MakeResultPage Won = nullptr, Lost = nullptr;  // null for a mode without one
  bool CanBeLost() const { return Won != Lost; }
};
ResultPages FindResultPages(ResDef::ChapterType mode);
