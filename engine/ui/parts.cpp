#include "engine/ui/parts.h"

#include "engine/ui/button.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/comes_in.h"
#include "engine/ui/containers.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/event_trigger.h"
#include "engine/ui/hug_list.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/loop_list_view.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

template <class... C>
static void Register() {
  (RegisterComponent<C>(), ...);
}

void RegisterUiParts() {
  Register<Button, Camera, Canvas, CanvasGroup, Circle, Column, ComesIn, Dropdown, EventTrigger, Grid, HugList,
           Image, Input, Label, Line, LoopListItem, LoopListView, Loose, Mask, Row, ScrollView, Slider,
           SortingGroup, Sprite, Text, Toggle, ToggleGroup, Trail, UISimpleSorting>();
}
