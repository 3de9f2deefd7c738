#pragma once

#include <memory>

struct AcquisitionEventRecords;
struct PropInfo;

/// The equipment in the backpack, as automatic gathering uses it up: the plainest first, and never the finest.
class BagGear {
public:
	/// Null when there is none. With a `name_id` other than 0 only pieces of that name count.
	static std::shared_ptr<PropInfo> Plainest(int equipType, int nameID = 0);
	/// Weapon and clothes are chosen to suit the monster, if there are such.
	static std::shared_ptr<PropInfo> Against(int monsterID, int equipType);
	/// The first row of that type with one star; 0 for none.
	static int PlainestRow(int equipType);
	static int AllDurability(int equipType);

	/// One use. False when the piece broke and is gone.
	static bool Use(const std::shared_ptr<PropInfo> &piece, AcquisitionEventRecords &records);
};
