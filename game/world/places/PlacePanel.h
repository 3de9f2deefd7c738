#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/places/Places.h"

struct Sprite;

/// What the screens of the world map's places have in common, above all their main button: it acts only while the hero
/// stands at the place, and else sends him there.
class PlacePanel : public Panel {
protected:
	/// Reads "Go there" while the hero is elsewhere, else the text `action`.
	void LabelButton(std::string_view button, int place, int action) const;
	/// When the hero is elsewhere: starts his journey, closes the panel and answers true.
	bool SetsOutFor(int place);

	void ClosesOn(std::initializer_list<std::string_view> buttons);
	void Close();

	void SetWord(std::string_view path, int word) const;
	/// A text of a table, in the player's language.
	void SetDesc(std::string_view path, std::string_view stored) const;
	void SetPicture(std::string_view path, const Sprite *picture) const;
	void ShowCosts(std::string_view list, const Costs &costs) const;
	/// Of the pages "1", "2" … only this one is shown.
	void ShowPage(int page) const;
	/// Fills the picture "Image" of a bar within so many seconds, during which `isPaused` may hold it.
	Task FillBar(std::string bar, float seconds, bool (*isPaused)() = nullptr);
};

template<class T> using PlaceDialog = Dialog<T, PlacePanel>;
