#pragma once

#include "engine/ui/Panel.h"

/// An empty sheet for a puzzle of several pages. It does nothing by itself.
class Puzzle_Page_MultiplePanel : public Panel {};
