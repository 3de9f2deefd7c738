/*
 * Computes what gear is worth from the tables and the piece's star, level and grade, storing
 * nothing. ValueAt holds the formula for one attribute. Above it, GetNextEquipAttrib looks an
 * attribute up by id, for now or for a later step, while GetEquipScoring weighs the whole list
 * into a score. The sums over the worn pieces feed GetEquipAttribChangeover, which turns gear
 * attributes into those of a unit.
 */
#include "game/modes/forever_equipment/pieces/PieceValues.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/forever_equipment/GrowthCurve.h"
#include "game/save/GameInfoData.h"
#include "tables/forever_equipment_attribute_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_strengthen_def.h"

#include <cmath>

std::string PieceValues::GetQualityName(int type) {
	// No stars give word 1876, five stars word 1881.
	constexpr int FirstQuality = 1876;
	return type >= 0 && type <= MostStars ? Word(FirstQuality + type) : "";
}

float PieceValues::StarAttribAddPara(int Star) {
	constexpr float Factors[] = {1.0f, 1.2f, 1.5f, 1.9f, 2.4f, 3.0f};
	// A star count outside the table leaves the base unscaled instead of reading past the array.
	return Star >= 0 && Star <= MostStars ? Factors[Star] : 1;
}

/// The attribute in that place of the piece's list.
static float ValueAt(const CSV::forever_equipment_def &row, int place, int star, int lv, int advance) {
	// `place` indexes the initial numbers and all six growth lists alike, so these must run
	// parallel to the piece's attribute ids.
	auto base = float(row.equip_attribute_initial_num()[place]);
	float byLevel = 0, byGrade = 0;
	if (auto *growth = CSV::forever_equipment_strengthen_def::Get(row.id())) {
		byLevel = GrowthCurve(lv, growth->effect_lv_paras1()[place], growth->effect_lv_paras2()[place],
		                      growth->effect_lv_paras3()[place]);
		byGrade = GrowthCurve(advance, growth->effect_grade_paras1()[place], growth->effect_grade_paras2()[place],
		                      growth->effect_grade_paras3()[place]);
	}
	// The base enters twice, once scaled and once plain. A base of 100 with 2 stars, 0.5 by level
	// and 0.2 by grade gives 1.5 * 100 * 1.7 + 100 = 355; without stars and growth it gives 200.
	return (PieceValues::StarAttribAddPara(star) * base) * ((byLevel + 1) + byGrade) + base;
}

float PieceValues::GetEquipAttrib(const ForeverEquipInfo &piece, int AttribID) {
	return GetNextEquipAttrib(piece, AttribID, 0, 0, 0);
}

float PieceValues::GetNextEquipAttrib(const ForeverEquipInfo &piece, int AttribID, int AddLv, int AddAdvace,
                                      int AddStar) {
	auto *row = CSV::forever_equipment_def::Find(piece.ID);
	float value = 0;
	// There is no early exit, so if an id were listed twice the last place would count.
	for (int i = 0; row && i < row->equipment_attribute_ids().size(); i++)
		if (row->equipment_attribute_ids()[i] == AttribID)
			value = ValueAt(*row, i, piece.AddStar + AddStar, piece.Lv + AddLv, piece.Advance + AddAdvace);
	return value;
}

float PieceValues::GetAllEquipAttrib(int AttribID) {
	float sum = 0;
	for (auto &[place, piece] : GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic)
		sum += GetEquipAttrib(*piece, AttribID);
	return sum;
}

float PieceValues::GetEquipAttribChangeover(int TargetType, int PetType, int AttribID) {
	constexpr int Everyone = 0, Pets = 2, EveryKind = 0;
	float sum = 0;
	if (GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic.empty()) return sum;
	for (const CSV::forever_equipment_attribute_def &row : CSV::forever_equipment_attribute_def::ms_table) {
		if (row.receptor() != Everyone && row.receptor() != TargetType) continue;
		// Rows for pets can be narrowed to one type: a receptor_para of 3 reaches pets of type 3
		// alone, 0 reaches them all.
		if (row.receptor() == Pets && row.receptor_para() != EveryKind && row.receptor_para() != PetType) continue;
		// The row's own id is the gear attribute, and attribute_id lists what it becomes for the
		// unit, each with its rate. A gear total of 200 at a rate of 0.5 adds 100.
		for (int i = 0; i < row.attribute_id().size(); i++)
			if (row.attribute_id()[i] == AttribID)
				sum += GetAllEquipAttrib(row.id()) * row.attribute_transform_rate()[i];
	}
	return sum;
}

float PieceValues::GetEquipScoring(const ForeverEquipInfo &piece) {
	auto *row = CSV::forever_equipment_def::Find(piece.ID);
	float score = 0;
	// Goes by place rather than by id, so each entry of the list is scored; an id of 0 is an
	// unused place.
	for (int i = 0; row && i < row->equipment_attribute_ids().size(); i++)
		if (int id = row->equipment_attribute_ids()[i])
			if (auto *attribute = CSV::forever_equipment_attribute_def::Get(id))
				score += ValueAt(*row, i, piece.AddStar, piece.Lv, piece.Advance) * attribute->score_transform_rate();
	return score;
}

float PieceValues::GetAllEquipScoring() {
	float sum = 0;
	for (auto &[place, piece] : GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic)
		sum += GetEquipScoring(*piece);
	return sum;
}

std::string PieceValues::GetScoringDesc(float num) {
	constexpr float Thousand = 1000, Wan = 10000;
	if (num < Thousand) return AsText(std::round(num * 100) / 100); // 72.6, though its parts add up to 72.60001
	if (num < Wan) return Fixed(num / Thousand, 2) + "K";
	// The larger the score, the fewer the decimals: 1234567 becomes 123.5W, and 12345678 is cut to
	// 1234W.
	if (num < 100 * Wan) return Fixed(num / Wan, 2) + "W";
	if (num < 1000 * Wan) return Fixed(num / Wan, 1) + "W";
	return AsText(Truncate(num / Wan)) + "W";
}
