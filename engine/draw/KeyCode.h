#pragma once

/// The keys that the game asks for. Back is also the escape key; SecondButton is the mouse's, for editors.
enum class KeyCode { None, Back, Enter, Backspace, Delete, Left, Right, Up, Down, A, B, E, J, L, Q, R, U, W, SecondButton };
