#pragma once

#include "engine/ui/Panel.h"
#include "game/items/Items.h"

struct Goods;
struct Purchase;
struct Sprite;

/// What the screens and pages of all shops draw alike. A list "X" is a scroll view with the hidden entry "XItem".
class ShopView : public Panel {
protected:
	using Action = std::function<void()>;

	void Empty(const std::string &list) const;
	NodeRef AddEntry(const std::string &list, int name) const;
	/// Shows "Click" in that entry alone.
	void Mark(const std::string &list, int name) const;
	void ScrollTo(const std::string &list, float height) const; ///< 1 is the top

	static void Put(const NodeRef &in, std::string_view path, std::string text);
	static void Put(const NodeRef &in, std::string_view path, const Sprite *picture);
	/// A plate that is hidden without a text.
	static void PutLabel(const NodeRef &in, std::string_view path, std::string text);
	/// In the place of what the button did before.
	static void Tap(const NodeRef &in, std::string_view path, Action action);
	/// Fills "Icon" and "Num".
	static void PutIcon(const NodeRef &in, int type, int id, int count);
	/// The same, and a tap on the node tells about the item.
	static void PutItem(const NodeRef &in, int type, int id, int count);
	/// Fills "Price": the picture of the currency and the sum.
	static void PutPrice(const NodeRef &in, const Purchase &purchase);
	/// What it cost before, in the same currency; nothing for 0.
	static void PutBefore(const NodeRef &in, int priceType, int before);
	static void PutTab(const NodeRef &tab, std::string caption, bool isChosen);

	/// A <goods> entry with picture, name, prices and what is left.
	NodeRef AddGoods(const std::string &list, const Goods &goods, Action chosen) const;
	/// Gives it the ground "Shop/Entry_" with that name.
	static void Paint(const NodeRef &entry, const std::string &ground);
	/// All that may be in the goods, as <ware> entries.
	void ShowContents(const std::string &list, const Goods &goods) const;
	static const Sprite *IconOf(const Goods &goods);

	/// A dialog with one button, and one with two. Both work while the world stands still.
	static void Tell(std::string title, std::string text, Align align = Align::MiddleCenter);
	static void Ask(std::string title, std::string text, Action confirmed);
	void ClosesOn(std::string_view button);
	/// The buttons hide that part of the screen.
	void HidesOn(const std::string &part, std::initializer_list<const char *> buttons);
};

/// Shows how much of a currency the player has, all the time. Layouts place it with <purse>.
class Purse : public Panel {
public:
	int type = 0, id = 0;
	FIELDS(type, id)
	void Frame() override;
	void Shown() override { Frame(); }
};
