// Where the channel's own large pictures lie, when the game runs inside another app.
#pragma once

struct WebGLImagePrepare {
  static void InitUrl();  // once, with the package's settings
};
