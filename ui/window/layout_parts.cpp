#include "ui/window/layout_parts.h"

#include "core/quality/lod.h"
#include "engine/effects/parts.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "game/text/text_config_mgr.h"
#include "ui/button/parts.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/language/parts.h"
#include "ui/look/screen_parts.h"
#include "ui/rich_text/rich_text_item.h"

// Layouts may name these components, which do nothing in the game.
namespace {
class RectTransformInspector : public Component {};
class RenderSortingOrderInspector : public Component {};
class TransformInspector : public Component {};
}  // namespace

static std::string TextOfId(int32_t id) { return TextConfigMgr::GetText(id); }

void RegisterLayoutParts() {
  RegisterUiParts();
  RegisterEffectParts();
  RegisterButtonParts();
  RegisterUiEffectParts();
  RegisterScreenParts();
  RegisterLanguageParts();
  RegisterRichTextParts();
  RegisterQualityComponents();
  RegisterComponent<RectTransformInspector>();
  RegisterComponent<RenderSortingOrderInspector>();
  RegisterComponent<TransformInspector>();
  Text::TextOfId = Delegate<std::string(int32_t)>::Plain<&TextOfId>();
}
