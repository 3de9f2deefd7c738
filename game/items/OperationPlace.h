#pragma once

/// Which bag is meant: the hero's own, or the one that he carries on an exploration map.
enum class OperationPlace : int { Normal, NewMap };
