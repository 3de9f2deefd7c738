#pragma once

#include "game/home/strengthen/rooms/StrengthenRoom.h"

struct Sprite;

/// Base of the rooms for equipment and for pets, which are strengthened by lines: all pieces or pets of a line gain
/// together. It has the tabs and their lines, the feeding before an advance, and the two rights that the shop has for a
/// line.
class LineRoom : public StrengthenRoom {
public:
	void Created() override;

protected:
	/// A row of equipment_strengthen_def or pet_strengthen_def.
	struct Line {
		int id, tab;
		std::string name;
		const Sprite *icon;
		int owned;
		std::vector<int> rights; ///< rows of system_mall_function_def
	};
	/// Those that are listed, on all tabs.
	virtual std::vector<Line> Lines() const = 0;
	virtual int Kind() const = 0;
	virtual int FirstTabText() const = 0;

private:
	std::optional<Strengthening> Subject() const override { return Strengthening::Of(Kind(), ClickEquipID); }
	void Redraw() override;
	void InitLeft();
	void AddLine(const Line &line);
	void Choose(int id);
	void OnClickAdviceMateralBtn();
	void OnClickTraitRaiseBtn();
	void ShowRight(int index, int goods);
	std::string DamageRightBonuses() const;

	int ClickTipIndex = 1;
	int ClickEquipID = 0; ///< the chosen line; 0 for none
	NodeRef list;
};
