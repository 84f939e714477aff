// Makes the buttons known to layout texts. Where those say Button, and on m_btn... nodes, stands a UIButton.
#pragma once

void RegisterButtonParts();
