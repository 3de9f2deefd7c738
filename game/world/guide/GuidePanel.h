#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/ui/GuideTarget.h"

class Image;

/// The tutorial, there while one of its steps is shown. A hand points at what the player is to press, with a text
/// beside it; nothing else can be pressed meanwhile. When he has done so, the next step comes.
///
/// The step is ExplorationSchedule::GuideID. A feature with a tutorial of its own calls Begin with the first step. A
/// screen that steps point into is a GuideTarget.
class GuidePanel : public Panel {
public:
	static Global<Ref<GuidePanel>> Me;
	/// Leads the player through a part of the tutorial, from that step on. After it he is where he was before, even
	/// when the game was left in the middle of this part or of another feature's.
	static Ref<GuidePanel> Begin(int step);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	static Vec3 PositionOf(NodeRef widget) { return GuideTarget::PositionOf(widget); }

	bool IsMove = false; ///< the hand is on its way
	bool HandIsMove() const { return IsMove; }
	double ClickBtnST = 0; ///< game time of the last step, and of the last look whether the hero has set out

	/// Whether a button works now: that at which the hand points, which leads on, and those of a notice in between.
	bool Allows(const NodeRef &button);
	bool PointsAt(Vec3 position) const;
	/// Whether the map must not be dragged now: a new player would lose what he is to tap from sight.
	bool HoldsMap() const;
	/// The same, and the tutorial then goes on to its next step.
	bool IsClickPosition(Vec3 position);
	/// Goes on if the hand points there: for screens that do not ask ListenMouseClick before they act.
	void OnClickGuide(Vec3 position);
	/// Goes on: the step's story has been told, or what it asks for is done.
	void NextGuide();
	void OnClickPass();

	void UpdateTextPosition();
	/// Shows how to drag something from one place of the scene to another.
	void SetMoveHand(Vec3 start, Vec3 end);
	void CloseMoveHand();

	/// Go on with a part that was interrupted: back to a step that can be shown again.
	void InitStartGuideID();
	void InitHomeGuideID();
	void InitLostLandGuideID();
	void InitArtifactGuideID();
	void InitForeverEquipGuide();
	void InitMiningGuide();

private:
	void ClickNextGuide();
	bool FinishRange(int left);
	void Close();
	void PlacePass();
	void PointAt(Vec3 target);
	void MoveHand();
	Vec3 BesideHand(Vec2 place) const;
	void RaiseHand();
	void ChangeFinger();

	NodeRef HandsTrans, TextAreaTrans;
	Ref<Image> HandImage;
	double ST = 0;                     ///< game time at which the step began
	float Raised = 0;                  ///< how much higher than usual the hand's picture stands
	double HandUpdateTime = 0;         ///< and at which the finger changed its picture
	Vec3 OldPosition, DesctionPostion; ///< where the hand comes from, and where it goes
};
