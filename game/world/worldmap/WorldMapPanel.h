#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

class FirstChainDisplay;
class HerdMarkers;
class SecondChainDisplay;
struct HerdTeam;

/// The island from above: the home, the chapters under their fogs, and the places of the two chains of riddles as they
/// come and go. It fits the screen and does not move. The hero's head that walks over it is PlayerHandPanel.
class WorldMapPanel : public Dialog<WorldMapPanel>, public GuideTarget {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void LateFrame() override;
	void Hidden() override;

	/// A chapter has just been opened: its fog lifts.
	void OpenChapter();
	void LiftFog(int chapter);
	/// Whether the two energy locks can be seen: by night, while the butterflies are as many as they can be.
	static bool IsShowRedPoint();
	/// Puts an event's herd on the map.
	void CloneEventItem(int EventID);
	Vec3 GetGuidePosition(int GuideID) const override;

	static constexpr int ExpeditionChapter = 4; ///< whose fog also covers the exploration maps
	static constexpr float Lifted = 5 / 255.0f; ///< the opacity of a fog that is gone and still takes taps

private:
	void PlaceElements();
	void NameScenes();
	void ShowFigures();
	void OnClickUnit(HerdTeam team);
	Task Arrive();
	Task HushOwl();

	Ref<FirstChainDisplay> firstChain;
	Ref<SecondChainDisplay> secondChain;
	Ref<HerdMarkers> herds;
	int namedIn = -1; ///< the language of the scenes' names
};
