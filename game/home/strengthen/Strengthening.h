#pragma once

#include "game/home/strengthen/Curves.h"
#include "game/items/costs/Costs.h"

#include <optional>

/// Something that can be strengthened: the hero, the home, or a line of equipment or pets. Each grade opens twenty
/// levels; at the last of them the next step is an advance to the next grade. A step that is paid always succeeds.
///
/// It points into the present game's records: ask for it anew each time, and do not keep it.
class Strengthening {
public:
	static constexpr int LevelsOfGrade = 20;
	static constexpr int OfHero = 4; ///< a kind beside those of StrengthenKind

	/// The ID is that of a line's row. Nothing when there is no row.
	static std::optional<Strengthening> Of(int kind, int ID = 1);

	int Kind() const { return kind; }
	int ID() const { return id; }
	int Level() const { return *level; }
	int Grade() const { return *grade; }
	int LevelCap() const { return levelCap; }
	int GradeCap() const { return gradeCap; }
	/// The last level that a grade allows.
	int TopOf(int grade) const;
	/// Brings a level and a grade together that do not fit each other.
	void Repair();

	enum class Step { Strengthen, Advance, None };
	Step NextStep() const;

	CSV::Ints Attributes() const { return tables.attributes; }
	/// What one of these gains, by its place in the list: now, and after the next step. A bought share is in both.
	float Bonus(int entry) const;
	float NextBonus(int entry) const;
	/// What a bought share is taken of.
	float PlainBonus(int entry) const;

	/// What the next step takes from the backpack: as the table has it, and with what artifacts save.
	Costs TableCosts() const;
	Costs StepCosts() const;
	/// Pieces of equipment or pets that have to be fed to it before it can advance, and how many have been.
	std::optional<Cost> Fodder() const;
	int Fed() const { return fed ? *fed : 0; }
	bool IsHungry() const;
	void Feed(int count);

	/// Pays for the next step and takes it. With `isMadeUpFor`, diamonds have paid for what is missing.
	enum class Outcome { Strengthened, Advanced, Lacking, AtTop };
	Outcome TakeStep(bool isMadeUpFor = false);

	/// The columns that all kinds have, under whatever names.
	struct Tables {
		struct Materials {
			CSV::Ints types, ids;
			Curves counts;
		};
		CSV::Ints attributes;
		Curves byLevel, byGrade;
		Materials ofLevel, ofGrade;
	};

private:
	Strengthening(int kind, int id, Tables tables) : kind(kind), id(id), tables(tables) {}
	Costs AllCosts() const;
	bool IsFodder(const Cost &cost) const;
	void RaiseLevel();
	void RaiseGrade();

	int kind, id;
	Tables tables;
	int *level = nullptr, *grade = nullptr, *fed = nullptr; ///< the hero is not fed
	int levelCap = 0, gradeCap = 0;
	float share = 0;
};
