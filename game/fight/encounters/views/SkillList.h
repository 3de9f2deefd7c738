#pragma once

#include "engine/ui/Panel.h"

#include <functional>
#include <string>
#include <vector>

struct Sprite;

/// A row of skills or skill cards, each with its name and whether it counts. Layouts place it with <skills>.
class SkillList : public Panel {
public:
	struct Entry {
		int id;
		const Sprite *icon;
		std::string name, state;
		bool counts;
	};
	/// Gives the entries' nodes.
	std::vector<NodeRef> Show(const std::vector<Entry> &entries, NodeRef itemTemplate,
	                          std::function<void(int id)> onTap);

	/// The passive skills of a monster, first those that are in effect, which some only are at night or in fog. A tap
	/// shows one in the panel's "SkillInfo".
	void ShowMonsterSkills(std::vector<int> skills, NodeRef panel);
	/// Opens that view, empty but for a picture and a text.
	static NodeRef OpenDetail(NodeRef panel, const Sprite *icon, const std::string &description);

	void Frame() override;

private:
	std::vector<int> monsterSkills; ///< as shown
	int inEffect = 0;               ///< so many, the first
	NodeRef shownOn;
};
