#pragma once

#include <string>

struct Handyman;

/// What helpers can do. Abilities 1 to 6 are those of workers, 7 to 12 those of scientists; each ends at 10,000. They
/// grow with training and with what is worn. Whoever has no row can do nothing. Part of HandyManModule.
class HandymanAbilities {
public:
	static constexpr int FirstScience = 7, LastScience = 12;

	/// As he came, without training and gear.
	static int GetHandyManTabAttrib(int handymanID, int AttribID);
	static int GetHandyManTabAttrib(const Handyman &handyman, int AttribID);
	static int GetHandyManEquipAttrib(int EquipID, int AttribID);
	static int GetHandyManAttrib(const Handyman &handyman, int Attrib);

	/// All twelve together: of a helper, of one who is not here yet, of a piece of gear.
	static int GetHandyManComprehensiveQuality(const Handyman &handyman);
	static int GetHandyManComprehensiveQuality(int handymanID);
	static int GetEquipComprehensiveQuality(int EquipID);

	/// An ability's name, and a helper's trade; empty when there is no such one.
	static std::string GetAttribDesc(int ID);
	static std::string GetHandyManTypeDesc(int ID);

	/// What all scientists on a research project can do together. The project is its place in the list.
	static float GetScienceHandymanAttrib(int projectType, int AttribID);
};
