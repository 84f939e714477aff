/*
 * Lists a chapter's changes as items, with the icon taken from each attribute's row, and reports
 * whether there were any.
 */
#include "ui/attr/chapter_attr_items.h"

#include "config/rows/attribute.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"

bool ShowChapterAttributes(UIWindowBase& window, std::vector<Handle<ChapterAttributeItem>>& items,
                           int32_t chapterId, Handle<Node> place, Handle<Node> itemTemplate) {
  auto changes = LevelTables().GetChapterPreviewAttrList(chapterId);
  // Sorts by the signed value, so 0.25 stands before 0.1 and -0.3 comes last. Equal values keep
  // their order.
  std::ranges::stable_sort(changes, std::greater<>(), &LevelCfgMgr::PreviewAttrData::Value);
  window.ShowAll(items, changes, place, itemTemplate, [&](auto& item, auto& change) {
    auto type = static_cast<ResDef::ActorAttrDataType>(change.AttrDataType);
    auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(type);
    item.InitData(change.Value, type, row ? row->Icon : "");
  });
  return !changes.empty();
}
