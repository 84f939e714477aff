#include "client/startup/text_id_binder.h"

#include "base/text.h"
#include "engine/ui/text.h"
#include "game/update/startup_text.h"

void StartupUITextIDBinder::UpdateBindLabel() {
  std::string text = StartupTextConfigMgr::GetText(static_cast<uint32_t>(m_textID));
  if (Text* label = GetNode()->Get<Text>()) label->SetText(Replace(text, "\\n", "\n"));
}

void StartupUITextIDBinder::SetLabel(int32_t id) {
  m_textID = id;
  UpdateBindLabel();
}
