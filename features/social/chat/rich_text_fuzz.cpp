// What other players write: tags, pictures, emoji and links, as the chat shows them.
#include "base/console.h"
#include "base/text.h"
#include "engine/scene/node.h"
#include "engine/text/font.h"
#include "engine/ui/canvas.h"
#include "engine/ui/parts.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"
#include "features/social/chat/chat_link.h"
#include "ui/rich_text/rich_text_item.h"

namespace {
RichTextItem& MakeText() {
  console::SetPrinting(false);
  RegisterUiParts();
  RegisterRichTextParts();
  UseChatTexts();
  RichTextCfgHelper::AddExpressData("[smile]", "smile_1", 1);
  RichTextCfgHelper::AddExpressData("[smile]", "smile_2", 2);
  Screen::SetSize({750, 1334});
  Node* root = new Node("Root");
  root->Add<Canvas>();
  root->EnterScene();
  Node* line = new Node("Line", root);
  line->AddRect();
  return line->Add<RichTextItem>();
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static RichTextItem& text = MakeText();
  if (size == 0) return 0;
  std::string written = utf::FromBytes({reinterpret_cast<const char*>(data + 1), size - 1});
  RTIParam param;
  param.OneLineWidth = data[0] % 2 * 200;
  param.Content = data[0] % 4 < 2 ? written : "[1|" + written + "|1|2|3|4]";
  text.UpdateLabel(param);
  text.ContentRowNum();
  Stage::Draw();
  return 0;
}
