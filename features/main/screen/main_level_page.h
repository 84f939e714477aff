// The page of the fight tab, on which the main screen opens.
#pragma once

#include "features/main/screen/fight_page_ui.h"
#include "ui/main_button/main_buttons.h"

struct ChapterSelectWidget;

struct MainLevelPage : Bound<MainLevelPage, MainLevelPageView, MainPage> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnVisible() override { TellGuide(true); }
  void OnHidden() override { TellGuide(false); }
  // 1: the match button is pressed.
  void ShowPart(int32_t part) override;
  bool IsMenuOpen() override { return m_imgMoreBg->GetNode()->ActiveSelf(); }
  void CloseMenu() override { OnClickCloseMoreBtn(); }

  void OnClickMatchBtn();
  void OnClickCloseMoreBtn();
  void OnClickBelowLeftBtn() { ScrollOn(*m_tfMiddleLeft); }
  void OnClickBelowRightBtn() { ScrollOn(*m_tfMiddleRight); }

 private:
  void MakeRegions();
  void ScrollOn(Node& column) const;
  void TellGuide(bool isSeen);
  void ShowMoreUI(bool show);

  void SelectChapter();
  void ShowMatchButton();
  void RefreshLevel();
  void SetChapterState(bool isShown);
  void OnSelectChapter(int32_t chapterId, bool isUpdateUI);

  void ShowClothes();
  void CheckFestival();
  void ShowWorldChat();

  int32_t m_chapter = 0;
  int32_t m_difficult = 1;
  bool m_isNormal = false;  // normal chapters, no others, can be begun here
  bool m_isChapter = true;  // false: the page that tells of more chapters to come
  Handle<ChapterSelectWidget> m_card;
  Handle<UIEffectGo> m_fireworks;
  Color m_nameColor;
};
