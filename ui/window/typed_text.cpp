#include "ui/window/typed_text.h"

#include "core/package/mini_game_lib.h"
#include "engine/ui/input.h"

void LetHostCheck(Input& input) {
  if (!MiniGameLib::IsDyGame()) return;
  using Hear = Delegate<void(const std::string&)>;
  input.OnChange.Add(Hear::Fn(&input, [typed = Handle<Input>(&input)](const std::string& text) {
    const auto replace = [typed, asked = text](const std::string& clean) {
      // The player may have gone on typing: then this answer is old, and another one follows.
      if (typed->GetText() == asked) typed->SetText(clean);
    };
    MiniGameLib::Host().SensitiveWordCheck(text, Hear::Fn(typed.Get(), replace));
  }));
}
