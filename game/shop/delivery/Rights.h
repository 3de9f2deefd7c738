#pragma once

/// The rights that an account can buy: rows of system_mall_authority_function_def, items of type 400.
class Rights {
public:
	static void DropFunction(int id);
	/// Undoes that. No number goes below 0.
	static void DeleteFunction(int id);
};
