/*
 * Shows two kinds of tips in a battle: a window about one item or actor, and a text that closes
 * when its time is up. The first starts in Show, which replaces an open tip and hands the thing to
 * Init of the new window; its kind decides on the card, the panel below and the rows of
 * attributes. On its end that window sends events, by which others can reset what they showed
 * along with it. The text comes in by an event, and its controller opens the window or gives the
 * open one new words.
 */
#include "features/battle/tips/battle_tips.h"

#include <algorithm>
#include <cmath>

#include "battle/actor/pet_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/player/battle_player.h"
#include "client/actor/plant_intg_info.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/fashion.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "features/battle/hud/quick_merge_widget.h"
#include "features/battle/tips/tip_attributes.h"
#include "features/battle/tips/tip_skills.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/skins/fashion_info.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_card/pet_card_item.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using BattleCore::ActorEntityType;
using BattleCore::BattleItemData;
using BattleCore::PlantEntity;
using BattleCore::PlayerEntity;

// --- An actor

namespace {

constexpr int32_t kSunFlower = 100, kUniversal = 1000;  // these have words in place of skills

// The lines about a gun: what its stars add, beside attack, and what the table tells of it.
std::vector<TipAttribute> LinesOf(const FashionInfo& gun) {
  constexpr int32_t kAttack = 1;
  std::vector<TipAttribute> lines;
  // Lines of the stars come first, those of the table after them. Both rows are optional, and a
  // gun with neither gives an empty list. A type of 0 is skipped like attack.
  if (const auto star = gun.FashionCfgData.FashionUpStarConfig) {
    for (const ResDef::ResAttrImpactData& impact : star->ImpactData) {
      const bool isShown = impact.DataType != 0 && impact.DataType != kAttack;
      const auto info = isShown ? AttrHelper::GetAttrDisplayInfo(impact) : std::nullopt;
      if (info) lines.push_back({info->attrName, info->strVal, info->iconName});
    }
  }
  if (const auto row = gun.FashionCfgData.FashionConfig) {
    for (const ResDef::PlantShowAttrData& shown : row->ShowAttrList) {
      if (!shown.ShowName.empty()) lines.push_back({shown.ShowName, shown.ShowValue, shown.ShowIcon});
    }
  }
  return lines;
}

// On the board a hybrid's merge level goes on from that of its parts; this card shows the level of the handbook.
struct BattleTipPlantCard : Bound<BattleTipPlantCard, BattleTipPlantCardView, UIWindowWidget> {
  void BindMemberProperty() override { m_card = CreateWidget<PlantCardItem>(m_itemCard); }

  // `mergeLv` 0: the plant has none.
  void Init(int32_t plantId, int32_t mergeLv) {
    const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
    const int32_t skin = player ? player->m_plantFashionDataDict.Get(plantId) : 0;
    m_card->RefreshData(plantId, static_cast<uint32_t>(skin));
    const auto hybrid = TuJianTables().GetHybridPlantTuJianCfg(plantId);
    // A hybrid with HybridLv 5 and a mergeLv of 2 shows 5, any other plant shows 2. A mergeLv of 0
    // stays 0 for hybrids too, which hides the level.
    const int32_t shown = hybrid && mergeLv > 0 ? hybrid->HybridLv : mergeLv;
    m_goLv->SetActive(shown > 0);
    // Compares the level on the board, not the shown one, since the limit is one of merging.
    m_textMaxLv->SetActive(mergeLv >= ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleMaxMergeLv));
    UISpriteHelper::SetSprite(m_imgMergeLv, UICommonCfg::GetComposeLvImg(shown));
    m_textMergeLv->SetText(std::to_string(shown));
  }

 private:
  Handle<PlantCardItem> m_card;
};

// The right end of the lowest row of the plant's shape.
Vec3 BesideShape(GameActor& actor) {
  // The cast holds for plants only; the one caller gets here by way of ShowPlant.
  const BattleCore::GridGraphData& shape = static_cast<PlantEntity&>(actor.Entity()).GraphData();
  const float cell = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::GridSize);
  // Rows of the board run along z, so half the height of the shape leads from the breast point
  // down to its lower edge: a cell of 1.2 and an H of 2 give 1.2.
  return actor.PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST) +
         Vec3(RightEdge(shape, cell), 0, -cell * static_cast<float>(shape.H) / 2);
}

}  // namespace

struct BattlePlantTipUI : Bound<BattlePlantTipUI, BattlePlantTipUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }

  void RegisterEvent() override {
    AddUIEvent<&BattlePlantTipUI::Close>(IBattleUI_Event::OnCloseQuickMergeRelevantUI);
    AddUIEvent<&BattlePlantTipUI::Close>(IBattleUI_Event::OnRandomSkillUIShow);
  }
  void OnCreate() override { SetFit(m_rectContanier, true, 0, true); }
  void OnDestroy() override {
    // Only ShowPlant sets the actor, so for items, pets and heroes there is no bar to hide.
    PlantIntgInfo* info = m_plantActor ? m_plantActor->GetNode()->Get<PlantIntgInfo>() : nullptr;
    if (info) info->SetHpBarDisplay(false);
    // These go out whatever the tip was about, and also when Show closes it to make room for the
    // next one.
    const IBattleUI& others = GameEvent::Get<IBattleUI>();
    others.OnResetQuickMergeItemCanvasOrder();
    others.OnInactiveCurQuickMergeBtn();
    others.OnClickBattlePlantTipUIClose();
  }

  void Init(const BattleItemData& item) {
    // ShowWords has put up the card in either case; true means that its words replace the skills
    // and the attributes.
    if (ShowWords(item.ItemID, item.MergeLv)) return;
    PlantPanel().RefreshData(item);
    Attributes().SetPlantAttrData(item);
  }

  void Init(GameActor& actor) {
    // The kind is settled before the casts below, which don't check it themselves. A pet gets its
    // card right here, as ShowWords knows plants only; other kinds of actors add nothing to the
    // window.
    switch (actor.ActorType()) {
      case ActorEntityType::ePlant: return ShowPlant(actor);
      case ActorEntityType::ePet:
        CreateWidgetByType<BattlePetCardItem>(m_tfCardItem)->Init(actor.Entity().ActorConfigId());
        PlantPanel().RefreshData(actor.Entity());
        return Attributes().SetActorData(actor.Entity());
      case ActorEntityType::eGamePlayer: return ShowHero(static_cast<PlayerEntity&>(actor.Entity()));
      default: return;
    }
  }

 private:
  void ShowPlant(GameActor& actor) {
    m_plantActor = &actor;
    const auto& plant = static_cast<PlantEntity&>(actor.Entity());
    // Stands before ShowWords, which may end the method: the plants with words can be merged as
    // well and need the button.
    ShowQuickMerge(actor);
    if (ShowWords(plant.PlantID(), plant.MergeLv())) return;
    PlantPanel().RefreshData(actor);
    Attributes().SetActorData(actor.Entity());
  }

  // The button that merges the plant stands beside it.
  void ShowQuickMerge(GameActor& actor) {
    const PlantIntgInfo* info = actor.GetNode()->Get<PlantIntgInfo>();
    if (!info || !info->QuickMergeCheck()) return;
    const auto button = CreateWidgetByType<BattleQuickMergeWidget>(m_tfQuickMergeNode);
    // The plant stands in the world and the button in the UI, so the place has to be converted
    // between the two.
    m_tfQuickMergeNode->SetWorldPosition(UISys::Instance().ConvertToUISpace(BesideShape(actor)));
    button->SetCurPlantIsCanQuickMerge(true, 0, actor.ActorID(), false, info->QuickMergeCheck());
    button->OnQuickMergeBtnTweenAnim(true);
  }

  // The card; and for the two that have no skills what they do. False for all others.
  bool ShowWords(int32_t plantId, int32_t mergeLv) {
    const auto row = PlantTables().GetPlantConfig(plantId);
    // The row is part of the test because the words are read from it. Without a row even these two
    // are treated like other plants.
    const bool isSpecial = row && (plantId == kSunFlower || plantId == kUniversal);
    // The universal plant passes 0, which hides the level on its card whatever level it has on the
    // board.
    CreateWidgetByType<BattleTipPlantCard>(m_tfCardItem)->Init(plantId, plantId == kUniversal ? 0 : mergeLv);
    m_goDesc->SetActive(isSpecial);
    if (!isSpecial) return false;
    m_textDesc->SetText(plantId == kUniversal ? row->Desc : PlantUIHelper::SunFlowerDesc(*row, mergeLv));
    return true;
  }

  void ShowHero(PlayerEntity& hero) {
    const BattleCore::BattlePlayerCreateParam& player = hero.OwnPlayer->CreateParam();
    FashionInfoParam gun{.m_fashionID = player.mainGunFashionID, .m_isActive = true};
    // The default gun has to be filled in before the loop, which looks for the stars by this id.
    // If no entry fits, the stars keep the value that FashionInfoParam starts with.
    if (gun.m_fashionID == 0) gun.m_fashionID = FashionUIHelper::GetDefalutWeaponFashionID();
    for (const BattleCore::BattleGunFashionData& star : player.GunFashionStarDatas) {
      if (star.FashionID == gun.m_fashionID) gun.m_fashionStar = star.StarLevel;
    }
    auto info = MakeRef<FashionInfo>();
    // Has to come before the card and LinesOf, as both read what it fills in.
    info->UpdateInfo(gun);
    Handle<FashionCardItem> card = CreateWidgetByType<FashionCardItem>(m_tfCardItem);
    card->Refresh(info, static_cast<RoleBodyType>(player.bodyType), player.roleId);
    card->SetRedPointActive(false);
    m_tfGunRoot->SetActive(true);
    CreateWidgetByType<BattleTipGunSkillWidget>(m_tfGunRoot)->RefreshData(hero);
    Attributes().SetAttrData(LinesOf(*info));
  }

  // Each call creates another panel, so a tip calls it once. The root is switched on here, which
  // leaves it untouched for a hero.
  BattleTipPlantWidget& PlantPanel() {
    m_tfPlantRoot->SetActive(true);
    return *CreateWidgetByType<BattleTipPlantWidget>(m_tfPlantRoot);
  }
  BattleTipAttrWidget& Attributes() { return *CreateWidgetByType<BattleTipAttrWidget>(m_tfAttrWidget); }

  Handle<GameActor> m_plantActor;
};

// The tip opens without a motion: the button that merges has its place on the screen.
template <class T>
static void Show(T& shown) {
  // Init adds widgets and removes none, so a new tip needs a new window; in the old one the cards
  // would pile up.
  UISys::Mgr().CloseWindow<BattlePlantTipUI>();
  // Holds `shown` by reference and so relies on being called before ShowNoTweenWindow returns.
  UISys::Mgr().ShowNoTweenWindow<BattlePlantTipUI>([&](Handle<BattlePlantTipUI> tip) { tip->Init(shown); });
}
void ShowBattleTip(const Ref<BattleItemData>& item) {
  // Null and items that are no plants are passed over without closing a tip that is open.
  if (item && item->IsPlant()) Show(*item);
}
void ShowBattleTip(GameActor& actor) { Show(actor); }

// --- A text

struct BattleTipsUI : Bound<BattleTipsUI, BattleTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  bool IsFixedUI() override { return true; }
  void RegisterEvent() override { AddUIEvent<&BattleTipsUI::OnWindowsChange>(ICommUI_Event::OnActivityMainUI); }

  // A second text is shown for what is left of the first one's time. One that stays until it is closed makes room
  // for what the player opens meanwhile.
  void InitUI(float showTime, const std::string& text) {
    constexpr float kFadeSeconds = 0.2f;
    // m_curTime goes on from the opening, so the new time counts from there as well: after 1.5 of
    // 2 seconds another text with 2 stays for 0.5, one with 5 stays for 3.5.
    m_updateInterval = showTime;
    m_textOtherInfo->SetText(text);
    m_goOtherInfoTips->SetActive(true);
    // A fade that still runs from the text before would go on changing the same alpha.
    Tween::Cancel(m_goOtherInfoTips.Get());
    CanvasGroup* look = m_goOtherInfoTips->Get<CanvasGroup>();
    look->Alpha = 0;
    Tween::Fade(look, 1, kFadeSeconds).Start();
    // The new time may be infinite where the old one was not, or the other way round, and no event
    // tells of that.
    OnWindowsChange();
  }
  void OnUpdate() override {
    m_curTime += Clock::Delta();
    // An infinite time is never reached. The delta follows the scale of the clock, so a scale of 0
    // holds the text.
    if (m_curTime >= m_updateInterval) Close();
  }

 private:
  void OnWindowsChange() {
    const auto isBelow = [](Handle<UIWindow> each) { return each->GetModalType() == ModalType::NoneType; };
    // A text with an end is shown over everything. One without an end is shown only while no open
    // window has another modal type; this window is of NoneType itself and so does not hide its
    // own text. Only the container is switched off, and the time runs on.
    m_rectContainer->SetActive(!std::isinf(m_updateInterval) ||
                               std::ranges::all_of(UISys::Mgr().GetAllWindowList(), isBelow));
  }

  float m_updateInterval = 0.5f, m_curTime = 0;
};

struct BattleTipsUIController : IUiController {
  void RegUIMessage() override {
    using Self = BattleTipsUIController;
    GameEvent::AddListener<&Self::ShowBattleTipsUI>(IBattleUI_Event::ShowBattleTipsUI, this);
    GameEvent::AddListener<&Self::CloseBattleTipsUI>(IBattleUI_Event::CloseBattleTipsUI, this);
  }
  void ShowBattleTipsUI(int32_t type, float showTime, const std::string& text) {
    constexpr int32_t kOtherInfo = 0;  // the only one
    if (type != kOtherInfo) return;
    UISys::Mgr().ShowNoTweenWindow<BattleTipsUI>([&](Handle<BattleTipsUI> tip) { tip->InitUI(showTime, text); });
  }
  // A text with an infinite time does not close by itself and needs this event.
  void CloseBattleTipsUI() { UISys::Mgr().CloseWindow<BattleTipsUI>(); }
};

void InGame_battle_tips() {
  RegisterWindows<BattlePlantTipUI, BattleTipsUI>();
  AddController<BattleTipsUIController>();
}
