#pragma once

#include <string>

namespace CSV {
class lostland_grid_def;
}

/// The terms on which a locked box opens. Its first term says of which kind it is.
class BoxTerms {
public:
	enum Kind { Monster = 1, Attribute, Items, Skill, Bosses, Handyman };

	explicit BoxTerms(const CSV::lostland_grid_def &box) : box(box) {}

	Kind First() const;
	/// A line for each, with how far the player is.
	std::string GetTaskDesc() const;
	/// Whether attributes, items and beaten bosses suffice.
	bool AreMet() const;
	/// Opens the box when they are met, and takes the items; else nothing happens, and it says false. A monster, a
	/// skill or a handyman opens it in his own way.
	bool UnLock() const;

private:
	int Para(int term, int number) const;
	std::string Line(int term) const;
	bool Holds(int term) const;

	const CSV::lostland_grid_def &box;
};
