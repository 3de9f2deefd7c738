#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <functional>

class PlacingLayer;
struct Pet;

/// The list at the side of the invasion's map from which things are placed, with the buttons that end the map's modes.
class PlacingPanel : public Panel {
public:
	/// Shows anew what is left to place, in whichever of them is open.
	static void Refresh();

	void Created() override;
	void Frame() override;

protected:
	virtual std::vector<std::string> TabNames() const = 0;
	virtual void AddEntries() = 0;
	virtual bool IsUsable() const { return true; }
	virtual void Confirmed() {}

	void CloneBuildItem(int BuildID);
	/// Passes over one that has another duty, or is being placed.
	void ClonePetItem(const std::shared_ptr<Pet> &pet);

	int ClickTipsID = 1;
	NodeRef list, entries;

private:
	static PlacingLayer &Layer();
	/// A guard without another duty that is not being placed.
	static bool MayBePlaced(const std::shared_ptr<Pet> &pet);
	void Bind(NodeRef button, std::function<void()> handler);
	NodeRef AddEntry(int name, const std::string &caption, int count, bool isChosen);
	void OnClickPlace();
	bool StepBack();
	void InitTips();
	void InitBuildList();
	void FitList();

	bool coversBars = false; ///< the list, in a low window

	static Global<Ref<PlacingPanel>> open;
};

/// Takes its place during a run: pets only, the strongest first.
class PlacePetPanel : public PlacingPanel {
protected:
	std::vector<std::string> TabNames() const override;
	void AddEntries() override;
};
