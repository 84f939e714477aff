#pragma once

void AddOwnMainButtons();
