#pragma once

#include "engine/ui/Panel.h"

#include <map>
#include <vector>

struct Sprite;

/// Lets the player choose some of several stacks, and how many of each: a list, and a box over it that asks for the
/// count. A second tap takes a choice back. Layouts place it with <stackchooser>.
class StackChooser : public Panel {
public:
	using Chosen = std::map<int, int>; ///< so many, by the key of the stack
	struct Stack {
		int key = 0;
		int count = 0; ///< that may be chosen
		const Sprite *picture = nullptr;
		std::string about; ///< a line below its picture
	};
	struct Question {
		std::string title;
		std::string hint; ///< what is chosen here, above the stacks
		std::vector<Stack> stacks;
		int need = 0;          ///< so many in all; 0 for as many as he likes
		std::string none;      ///< what stands there when there is no stack
		int enough = 0;        ///< the text that refuses more than are needed
		int nothingChosen = 0; ///< and the one that refuses to go on without any
		std::function<void(const Chosen &)> confirm;
		std::function<void()> closed; ///< also after `confirm`
	};
	void Ask(Question next, Chosen now = {});

	void Created() override;

private:
	void ShowStacks();
	void OnClickPropItem(const Stack &stack);
	void InitPropSetNumUI(const Stack &stack);
	void OnClickQuickSelection();
	void OnClickPropUITrue();
	void Close();
	/// Nothing is chosen, though something should be.
	bool LacksChoice() const;
	int Sum() const;
	/// How many more are needed.
	int Missing() const;
	/// All there is of everything, where no number is asked for.
	bool IsChooseAll() const;

	Question question;
	Chosen chosen;
	int ClickPropIndex = 0; ///< key of the stack of which the box asks
};
