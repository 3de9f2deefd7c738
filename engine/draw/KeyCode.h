#pragma once

/// The keys that the game asks for. Back is also the escape key.
enum class KeyCode { None, Back, Enter, Backspace, Delete, Left, Right, Up, Down, A, B, E, L, Q };
