// Rows of a config table. They never change, and stay until the process ends, so everybody may keep references to
// them.
#pragma once

#include "base/list.h"
#include "base/ref.h"

template <class T>
using RowList = List<Ptr<const T>>;
