#pragma once

#include "game/save/Records.h"
#include "game/ui/dialogs/Dialog.h"

struct Pet;

/// A small pop-up with one of several views: a question with or without a title, a longer text, a choice of a free
/// worker or of a pet, and beside them notes under headings. A tap outside closes it, but for a choice. Opened by its
/// name only.
class HandymanSmallHintPanel : public Dialog<HandymanSmallHintPanel> {
public:
	enum View { Question = 1, Untitled, LongText, Choice, Notes };
	/// The first three views. Without enough materials the player is told so instead of being heard.
	void Init(std::string title, std::string desc, Vec3 position, int type, std::function<void()> callback,
	          bool isEnough);
	/// Calls back with the worker's id.
	void Init(std::string title, Vec3 position, std::function<void(int)> callback);
	void Init(std::string title, Vec3 position, std::function<void(std::shared_ptr<Pet>)> callback);
	void Init(const OrderedMap<std::string, std::vector<std::string>> &notes, Vec3 position);

	void Created() override;

private:
	void Show(int view, std::string title, std::string desc = {});
	NodeRef AddCell(std::string name, const Sprite *icon, std::function<void()> choose);
	/// Below a place on the screen.
	void PutBelow(std::string_view view, Vec3 position);
	void OnClickTrueBtn();
	void OnClickOutside();

	std::function<void()> answer; ///< for the chosen cell, if there are any
	bool IsEnough = true;
	int shown = 0;
	Vec3 notesAt;
};
