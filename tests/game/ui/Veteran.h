#pragma once

/// Makes of the present game that of a player who is some weeks into it, for screens whose texts and lists must hold
/// what he has: the longest name, wealth in seven digits, and many strong companions.
void BecomeVeteran();
