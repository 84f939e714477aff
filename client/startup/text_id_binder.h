// Gives a label of the start screen a text of the start-up's own table: Title +Label +StartupUITextIDBinder
// id=1046
#pragma once

#include "engine/ui/ui_part.h"

class StartupUITextIDBinder : public UiPart {
 public:
  static void Fields(auto&& visit) { visit(Field{"id", &StartupUITextIDBinder::m_textID}); }
  void Awake() override { UpdateBindLabel(); }
  void SetLabel(int32_t id);

 private:
  void UpdateBindLabel();

  int32_t m_textID = 0;
};
