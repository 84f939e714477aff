// Sends requests over the network. Certificates are checked; redirections lead to https only.
#pragma once

#include "engine/web/web.h"

std::unique_ptr<WebDriver> MakeCurlWeb();
