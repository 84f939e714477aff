// The window of the player's clothes, and what the game knows of skins.
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "features/role/skins/skin_page.h"
#include "features/role/skins/skin_window.h"
#include "features/role/skins/star_windows.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/tables/fashion_config_mgr.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/skin_item/background.h"
#include "ui/window/window_classes.h"

// Declared by hand, with the definitions in skill_overview.cpp and bonds.cpp. A new name or
// signature has to be changed here as well, or the program won't link.
void RegisterSkillOverview();
void RegisterBonds();

// OnAsked compares the number it gets with these values, Skin being 1 and Skill 2. Reordering them
// changes which page a caller's number opens.
enum class FashionPageType : int32_t { None, Skin, Skill, Max };

// SkinWindow does the common work; this type supplies what is special to clothes: the type, the
// tabs, the model that wears the chosen skin, and the bonds' share in the red point.
struct FashionUI : Bound<FashionUI, FashionUIView, SkinWindow> {
  void OnAsked(const std::vector<int32_t>& numbers) override {
    // Only the first number counts. One that names no page is ignored, and the window stays where
    // it is.
    if (!numbers.empty() && m_pages->ContainsChildPage(numbers[0])) SwitchPage(numbers[0]);
  }

 private:
  FashionType Type() const override { return FashionType::ClothFashionType; }
  void AddTabs() override {
    SetSelfBgFashion(m_imgBg);
    m_actorModel = CreateWidgetByType<UIActorWidget>(m_goModel);
    AddSkinTabs<FashionSkinPage>(static_cast<int32_t>(FashionPageType::Skin),
                                 static_cast<int32_t>(FashionPageType::Skill), 21001092, "role_icon_sz_pre",
                                 "role_icon_sz_nor");
  }
  void ShowSkin(uint32_t skin) override { m_actorModel->UpdateCurPlayerModel(skin, 0); }
  void RefreshRedPoint() override {
    // The base goes first, so that the value set below for the Skin tab is the one that lasts. It
    // marks the tab when either the skin page or the bonds call for it.
    SkinWindow::RefreshRedPoint();
    const PlayerFashionData& skins = *CurPlayer()->FashionData;
    m_pages->SetTabRedNode(static_cast<int32_t>(FashionPageType::Skin),
                           skins.CheckSkinPageRedPoint(Type()) || skins.CheckYuanFenRedPoint());
  }

  Handle<UIActorWidget> m_actorModel;
};

namespace {
// New skins and stars are celebrated.
struct FashionUIController : IUiController {
  void RegUIMessage() override {
    using Event = IFashionUI_Event;
    GameEvent::AddListener<&FashionUIController::ShowFashionActiveUI>(Event::ActiveFashionSuccessResult, this);
    GameEvent::AddListener<&FashionUIController::ShowAoShuActiveUI>(Event::ActiveAoShuSuccessResult, this);
    GameEvent::AddListener<&FashionUIController::ShowFashionUpStarSuccessUI>(Event::OnFashionStarUpSuccess, this);
  }
  void ShowFashionActiveUI(uint32_t id) {
    using enum ResDef::FashionType;
    Ptr<const ResDef::FashionConfig> row = FashionTables().GetFashionConfig(id);
    // An id without a row gets the zero value as its type, so the missing row is never read.
    const auto type = row ? static_cast<ResDef::FashionType>(row->FashionType) : ResDef::FashionType{};
    if (type == ClothFashionType || type == GunFashionType) {
      // The id is captured by value, so the callback doesn't depend on this call's variables,
      // whenever Celebrate runs it. Plants need another way of filling the same window, and types
      // outside both groups aren't celebrated.
      FashionActiveUI::Celebrate([id](FashionActiveUI& window) { window.Init(id); });
    } else if (type == PlantFashionType || type == BridPlantFashionType) {
      FashionActiveUI::Celebrate([id](FashionActiveUI& window) { window.InitPlantFashionUI(id); });
    }
  }
  void ShowAoShuActiveUI(Ptr<const ResDef::XianFaBaseConfig> spell) {
    FashionActiveUI::Celebrate([spell](FashionActiveUI& window) { window.Init(spell); });
  }
  void ShowFashionUpStarSuccessUI(uint32_t id, uint32_t oldStar) {
    FashionStarUpSuccessUI::Celebrate([=](FashionStarUpSuccessUI& window) { window.InitUI(id, oldStar); });
  }
};
}  // namespace

// Registers the windows, those of the two other files included, and adds the controller that turns
// events into celebrations.
void InGame_skins() {
  RegisterWindows<FashionUI, FashionActiveUI, FashionUpStarUI, FashionStarUpSuccessUI>();
  RegisterSkillOverview();
  RegisterBonds();
  AddController<FashionUIController>();
}
