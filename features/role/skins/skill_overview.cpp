// What a skin can do at each star. Others open it by name: {skin, own, helping}; ShowSkinSkills in
// ui/skin_item/skin_skills.h tells which those are.
#include "config/rows/fashion.h"
#include "features/role/skins/skill_overview_ui.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/skin_item/skin_skills.h"
#include "ui/window/tip_layer.h"
#include "ui/window/window_classes.h"

namespace {
// One row for one star of the skin, with two places for skills: the first for the skin's own, the
// second for the other kind.
struct FashionSkillOverviewItem : Bound<FashionSkillOverviewItem, FashionSkillOverviewItemView, UIWindowWidget> {
  void InitItem(const FashionInfo& skin, Ptr<const ResDef::FashionUpStarConfig> star, bool own, bool helping) {
    const bool isGun = skin.FashionType() == ResDef::FashionType::GunFashionType;
    CreateWidget<FashionStarNode>(m_itemFashionStarNode)
        ->RefreshStar(static_cast<uint32_t>(star->FashionStar), true, true);
    auto show = [&](Item<SkinSkillDetailWidgetView> place, bool isOwn, bool isSeen) {
      place->SetActive(isSeen);
      // A hidden place gets no widget, so work is done only for what is seen.
      if (isSeen) CreateWidget<SkinSkillDetailWidget>(place)->InitWidgetSpecial(skin, star, isOwn, false);
    };
    // Only guns use the first place, and only when own is set. The second is always seen for other
    // skins, and for guns only when helping is set. A gun with own but not helping fills just the
    // first; clothes fill just the second, whatever the flags say.
    show(m_itemSkillDetailWidget1, true, isGun && own);
    show(m_itemSkillDetailWidget2, false, !isGun || helping);
  }
};
}  // namespace

struct FashionSkillOverviewUI : Bound<FashionSkillOverviewUI, FashionSkillOverviewUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    // All three numbers are needed. With fewer, without a player or with an unknown skin, the
    // window stays open but gets no rows.
    if (numbers.size() < 3 || !CurPlayer()) return;
    Ref<FashionInfo> skin = CurPlayer()->FashionData->GetFashionInfoByID(static_cast<uint32_t>(numbers[0]));
    if (!skin) return;
    const RowList<ResDef::FashionUpStarConfig>& stars = skin->FashionCfgData.StarList;
    // The second and third numbers are flags: anything but 0 counts as true.
    ShowAll(m_rows, stars, m_rectContent, m_itemTemplate,
            [&](auto& item, auto& star) { item.InitItem(*skin, star, numbers[1] != 0, numbers[2] != 0); });
  }

 private:
  std::vector<Handle<FashionSkillOverviewItem>> m_rows;
};

// Called by InGame_skins in fashion_window.cpp, which declares it by hand.
void RegisterSkillOverview() { RegisterWindows<FashionSkillOverviewUI>(); }
