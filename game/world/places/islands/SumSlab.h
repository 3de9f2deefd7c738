#pragma once

#include "game/world/places/islands/SudokuRiddle.h"

#include <string>

class Node;

/// What a layout places with <sumslab>: nine cells, and a lamp with the sum of each row and column.
namespace SumSlab {

/// `in` holds it. The figures' pictures are called `pictures` and the figure. Tells whether all lamps are lit.
bool Show(Node &in, const SudokuRiddle::Grid &grid, const SudokuRiddle::Lines &hints, const std::string &pictures,
          SudokuRiddle::Figures figures = SudokuRiddle::Values);

} // namespace SumSlab
