#pragma once

#include <string>
#include <vector>

namespace CSV {
class password_input_mods;
}

/// The rules of a lock with a code. Every try has its cost, and a wrong one may jam the lock for some world hours.
class CodeLock {
public:
	explicit CodeLock(const CSV::password_input_mods &row) : row(row) {}

	/// Whether the lock with that id cannot be tried now, because it is jammed or has no row. A toast says for how
	/// long.
	static bool RefusesNow(int id);
	/// How long it stays jammed; empty when it is not.
	std::string ErrorCDTime() const;

	enum class Outcome { LacksCost, Jammed, Wrong, Opened };
	/// One text for each box. Toasts tell the player what came of it.
	Outcome Try(const std::vector<std::string> &entries) const;

private:
	float JammedSeconds() const;
	bool TellIfJammed() const;
	void Unlock() const;

	const CSV::password_input_mods &row;
};
