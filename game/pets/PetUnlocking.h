#pragma once

#include "game/config/CSVRecord.h"

namespace CSV {
class pet_def;
}

/// The conditions under which pets, snares and places open; the table of pets lists them. Part of PetData.
class PetUnlocking {
public:
	static bool UnLockConditionIsFinish(int type, float para1, float para2, float para3 = 0);
	/// Whether it can be caught by now.
	static bool IsSpeciesOpen(const CSV::pet_def &species);
	/// Whether the catalogue keeps it a secret: not from somebody to whom one has already come.
	static bool IsSecret(const CSV::pet_def &species);
	/// All conditions of a row; none at all is open.
	template<class Para1, class Para2, class Para3>
	static bool UnLockConditionIsFinish(CSV::Ints type, CSV::List<Para1> para1, CSV::List<Para2> para2,
	                                    CSV::List<Para3> para3) {
		for (int i = 0; i < type.size(); i++)
			if (!UnLockConditionIsFinish(type[i], float(para1[i]), float(para2[i]))) return false;
		return true;
	}
};
