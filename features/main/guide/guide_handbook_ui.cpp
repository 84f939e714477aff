// The handbook about a kind of battle, page by page. The battle stands still meanwhile.
#include "client/battle/control/game_speed.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/tables/guide_cfg_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/window_classes.h"

struct GuideHandbookUI : Bound<GuideHandbookUI, GuideHandbookUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  bool IsFixedUI() override { return true; }
  void OnCreate() override {
    m_pause.Hold();
    ShowPage(0);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (numbers.empty()) return;
    m_type = static_cast<uint32_t>(numbers[0]);
    ShowPage(0);
  }
  void OnClickLastBtn() { ShowPage(m_page - 1); }
  void OnClickNextBtn() { ShowPage(m_page + 1); }
  void OnClickBgBtn() { ShowPage(m_page + 1); }

 private:
  // Nothing happens when there is no such page.
  void ShowPage(int32_t page) {
    const auto& pages = GuideTables().GetHandbookConfigs(m_type);
    const auto count = static_cast<int32_t>(pages.size());
    const bool hasNext = page + 1 < count;
    if (page >= 0 && page < count) {
      m_page = page;
      m_textTitle->SetText(pages[page]->Title);
      m_textDesc->SetText(pages[page]->GuideDesc);
      UISpriteHelper::SetSprite(m_imgPage, pages[page]->Image);
      m_textPage->SetText(Format("{0}/{1}", page + 1, count));
    } else if (count > 0) {
      return;
    }
    m_btnLast->SetActive(page > 0);
    m_btnNext->SetActive(hasNext);
    m_btnBg->Interactable = hasNext;
    m_goTips->SetActive(hasNext);
  }

  BattlePause m_pause;
  uint32_t m_type = 0;
  int32_t m_page = 0;
};

void RegisterGuideWindows() { RegisterWindows<ForceGuideUI, GuideHandbookUI>(); }
