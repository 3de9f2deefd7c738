#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <deque>

/// Short messages over everything else: toasts that rise and go, and announcements that run along the upper edge.
///
///     GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(770));
///
/// Without a screen nothing happens, so that rules may tell the player something wherever they run.
class GameHintPanel : public Panel {
public:
	static Global<Ref<GameHintPanel>> Me;
	void Created() override;
	void Frame() override;

	/// Shows a toast. Five are on the screen at the most; further ones wait. One that says the same as another stays
	/// away.
	static void InitSuspension(std::string Desc);
	/// Announces a text of a table, in all its languages. One runs at a time.
	static void InitMarquee(std::string info);
	/// Removes the toasts on the screen; those that wait stay.
	static void ClearSuspension();
	/// Removes those that wait too: for a screen that tells the same itself.
	static void ClearAllSuspensions();
	/// Lets toasts appear further down, and announcements wait, where a screen needs its upper edge.
	static void KeepBelow(float height);

private:
	/// Those that are not about to go, the uppermost first. They are called "1", "2" …
	std::vector<NodeRef> Toasts() const;
	void Toast(std::string Desc);
	bool IsThere(const std::string &Desc) const;
	void CloneSuspension(const std::string &Desc);
	/// The uppermost leaves and becomes "0"; all others move up by one place.
	void SuspensionDestoryCallBack();
	void ShowNextToast();

	void Announce(std::string info);
	void UpdateMarquee();

	NodeRef SuspensionListTrans, SuspensionTrans, MarqueeTrans;
	float usualHeight = 0;
	Ref<Text> MarqueeText;
	std::string announced;
	std::deque<std::string> SuspensionDescList, MarqueeDescList;
};
