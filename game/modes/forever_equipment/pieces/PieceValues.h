#pragma once

#include "game/modes/forever_equipment/ForeverEquipSystem.h"

#include <string>

/// What a piece of lasting gear is worth: its attributes by star, level and grade, its score, and what all worn pieces
/// hand on to the hero and his pets.
class PieceValues {
public:
	static constexpr int MostStars = 5;

	static int GetEquipStar(const ForeverEquipInfo &piece) { return piece.AddStar; }
	/// The name of so many stars; empty for what no piece can have.
	static std::string GetQualityName(int type);
	static float StarAttribAddPara(int Star);

	/// An attribute of gear; 0 when the piece has none of it.
	static float GetEquipAttrib(const ForeverEquipInfo &piece, int AttribID);
	/// What it would be after so many more steps.
	static float GetNextEquipAttrib(const ForeverEquipInfo &piece, int AttribID, int AddLv, int AddAdvace, int AddStar);
	/// Of all worn pieces together.
	static float GetAllEquipAttrib(int AttribID);
	/// The share of it that goes to a unit: the hero (TargetType 1, PetType 0) or the pets of a type (2).
	static float GetEquipAttribChangeover(int TargetType, int PetType, int AttribID);

	static float GetEquipScoring(const ForeverEquipInfo &piece);
	/// Of all worn pieces together.
	static float GetAllEquipScoring();
	/// A score in short, "5.68W" for 56789.
	static std::string GetScoringDesc(float num);
};
