// Shared windows with made-up content, to judge their look and for a test that opens every window:
// client --headless --open SampleReward --frames 90 --shot a.png
#pragma once

void RegisterSampleWindows();
