#pragma once

#include "engine/ui/Panel.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace Entry {

/// Which weapons count: by quality, and by effects such as "2_1". An empty list lets all through.
struct WeaponChoice {
	std::vector<int> &levels;
	std::vector<std::string> &effects;
};

/// Lets the player make such a choice, among the effects that his weapons have. A tap changes it at once; whoever asked
/// hears of it when the player is done. Headings fold what stands below them.
class FilterDialog : public Panel {
public:
	void Created() override;
	void InitFilter(int weaponType, WeaponChoice choice, std::function<void()> FilterCallBack);

private:
	void Build();
	NodeRef AddTitle(const char *item, const std::string &name, const std::string &text);
	template<class Value>
	void AddRows(const std::string &title, std::vector<Value> &chosen, const std::vector<Value> &values,
	             const std::vector<std::string> &names);
	template<class Value>
	void SetToggle(Node &toggle, const std::string &name, std::vector<Value> &chosen, std::vector<Value> values);
	void ShowFilterChild(const std::string &title, bool isUnfolded);

	int type = 0;
	std::vector<int> *levels = nullptr;
	std::vector<std::string> *effects = nullptr;
	std::function<void()> FilterCallBack;
	std::map<std::string, bool> TitleIsUnfold; ///< by the heading's name
};

} // namespace Entry
