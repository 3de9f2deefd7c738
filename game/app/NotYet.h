#pragma once

/// Marks what the game does not do yet, so that `git grep NotYet` lists it. The mark is silent; an empty body without
/// it is meant to be empty.
constexpr void NotYet() {}
/// The same for a stand-in that has to answer: `return NotYet(0);`
template<class T> constexpr T NotYet(T answer) { return answer; }
