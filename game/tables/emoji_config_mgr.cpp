/*
 * Keys the emoji by EmojiID, the number that GetEmojiConfig asks for.
 */
#include "game/tables/emoji_config_mgr.h"

EmojiConfigMgr::EmojiConfigMgr() : m_emoji(&ResDef::EmojiConfig::EmojiID) {}
