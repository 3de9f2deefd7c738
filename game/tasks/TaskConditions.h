#pragma once

/// What a task or an achievement waits for: a condition type and the five numbers of its row.
struct TaskGoal {
	int id, type, para1, para2, para3, para4, para5;
	int map = 0; ///< the exploration map to which a task belongs

	template<class Row>
	TaskGoal(const Row &row, int type)
	    : id(row.id()), type(type), para1(row.type_para1()), para2(row.type_para2()), para3(row.type_para3()),
	      para4(row.type_para4()), para5(row.type_para5()) {}
};

/// Something that happened; all zeros where a screen only asks how things stand.
struct TaskEvent {
	int type, para1 = 0, para2 = 0, para3 = 0;
};

/// How events of a type move the goals of that type. TaskConditions.cpp has the table of all.
struct TaskCondition {
	/// Whose goals. By the column new_flag, a task looks at all that there is (0) or counts only what comes after its
	/// beginning (1). Some conditions know no other flag than these.
	enum Whose { Achievements = 1, LookingTasks = 2, CountingTasks = 4, OtherTasks = 8, Tasks = 14 };
	enum Way {
		Checks, ///< a value is looked at
		Adds,   ///< it is added to the progress
		Shows,  ///< it is the progress
		Raises, ///< the same, if the progress is not further already
	};
	/// What becomes of the progress once the goal is reached: an achievement's goes on, a task's rests.
	enum Afterwards { AsUsual, Rests, GoesOn };
	struct Types {
		int first, last;
		constexpr Types(int type) : Types(type, type) {}
		constexpr Types(int first, int last) : first(first), last(last) {}
	};

	/// No value, because something is missing; it is never enough.
	static constexpr int None = -2147483647;
	static int One(const TaskGoal &, const TaskEvent &) { return 1; }
	static bool Yes(const TaskGoal &, int value) { return value != 0; }

	Types types;
	int whose;                                             ///< one or more
	bool (*concerns)(const TaskGoal &, const TaskEvent &); ///< null: every event of the type does
	Way way;
	int (*value)(const TaskGoal &, const TaskEvent &) = One;
	bool (*isEnough)(const TaskGoal &, int value) = Yes;
	Afterwards afterwards = AsUsual;

	/// The event that moves goals of a type: that of passed map events (200) is also for their kinds (201).
	static int EventOf(int type) { return type == 201 ? 200 : type; }
	/// The line for a type; null where nothing moves such goals.
	static const TaskCondition *Find(int type, int whose);
	/// The line for tasks that are looked at again although nothing happened.
	static const TaskCondition *FindAgain(int type, int whose);
	static Whose OfTask(int new_flag);

	/// Moves the progress of a goal. Gives whether it is reached.
	bool Move(const TaskGoal &goal, const TaskEvent &event, int &progress) const;
};
