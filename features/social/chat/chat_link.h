// Links in texts, such as "[3|Sunflower|1001|4|2|0]": things, plants and farms that a player shows to others.
#pragma once

#include "ui/rich_text/rich_text_cfg_helper.h"

// From now on every rich text understands these links, and draws the emoji of the chat's tables.
void UseChatTexts();
