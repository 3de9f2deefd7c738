#pragma once

/// Where something is done: at home in the world, or on an exploration map, which has a backpack and pets of its own.
enum class OperationPlace : int { Normal, NewMap };
