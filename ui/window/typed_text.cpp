#include "ui/window/typed_text.h"

#include "core/package/mini_game_lib.h"
#include "engine/ui/input.h"

void LetHostCheck(Input& input) {
  if (!MiniGameLib::IsDyGame()) return;
  using Hear = Delegate<void(const std::string&)>;
  input.OnChange.Add(Hear::Fn(&input, [typed = Handle<Input>(&input)](const std::string& text) {
    MiniGameLib::Host().SensitiveWordCheck(
        text, Hear::Fn(typed.Get(), [typed](const std::string& clean) { typed->SetText(clean); }));
  }));
}
