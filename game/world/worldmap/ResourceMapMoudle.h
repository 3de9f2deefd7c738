#pragma once

/// The resource maps and the monsters that guard them.
class ResourceMapMoudle {
public:
	/// Each is renewed when its time has come.
	static void UpdateRescourceMonster() {}
	static void UpdateResourceMap_1() {}
	static void UpdateResourceMap_2() {}
};
