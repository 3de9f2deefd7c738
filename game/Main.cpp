#include <cstdio>

int main() {
	std::puts("Keldmoor");
	return 0;
}
