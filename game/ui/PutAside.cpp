/*
 * Holds a table of dialog names, each marked as question or notice, and a count of answers being
 * followed, from which IsNeeded decides whether an open dialog is put aside.
 */
#include "game/ui/PutAside.h"

#include "engine/base/Global.h"
#include "game/ui/LoadPanel.h"

#include <algorithm>
#include <functional>
#include <map>
#include <string>

namespace {

/// By name, whether it is a question. Filled while the program starts, and never changed.
std::map<std::string, bool, std::less<>> &Kept() {
	// Built on first use, because static objects in other files may fill it before this file's own
	// are constructed.
	static std::map<std::string, bool, std::less<>> all;
	return all;
}

Global<int> answersAtWork;

} // namespace

PutAside::Question::Question(std::string_view panel) { Kept().emplace(panel, true); }
PutAside::Notice::Notice(std::string_view panel) { Kept().emplace(panel, false); }

PutAside::Following::Following() { ++*answersAtWork; }
PutAside::Following::~Following() { --*answersAtWork; }

bool PutAside::IsNoticeOpen() {
	return std::ranges::any_of(
	    Kept(), [](const auto &dialog) { return !dialog.second && LoadPanel::PanelIsActive(dialog.first); });
}

bool PutAside::IsNeeded(std::string_view panel) {
	auto kept = Kept().find(panel);
	// With one answer at work a question gives false, a notice still true; unlisted names give
	// false.
	return kept != Kept().end() && !(kept->second && *answersAtWork > 0);
}
