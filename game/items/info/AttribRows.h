#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <initializer_list>
#include <string>

/// Attributes as lines of text: "Accuracy: 90", "Critical chance: 5.0% (1.5×)".
struct AttribRows {
	std::function<float(int AttribID)> value;
	bool whole = true;        ///< without decimals, which only reach and factor at home keep
	bool fullFactors = false; ///< always two decimals, "1.50×"

	std::string Line(int AttribID) const;
	/// A chance together with the attribute that tells how strong the hit then is.
	std::string Line(int AttribID, int FactorID) const;

	/// Fills the texts "1", "2" … of a section.
	void Show(NodeRef section, std::initializer_list<int> ids) const;
	/// The eight lines of what counts in fights besides attack and defence.
	void ShowAdvanced(NodeRef section) const;
};

/// What something adds to an attribute: "+40", or "+7.8%" for a chance.
std::string AttributeGain(int AttribID, float value);

/// Writes a row of the word table above a section.
void ShowSectionTitle(NodeRef section, int text);
