// Makes the game's pictures: draws SVG files, unpacks PNG files, takes lists as they are, and writes an index of all
// pictures with their scale, borders and what lies outside their box. docs/pictures.md tells where a source says these.
// Only what has changed is made again. TO is the packer's own: what has no source any longer is removed from there.
// usage: picturepacker FROM TO

#include "engine/draw/PackedPicture.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <librsvg/rsvg.h>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <sys/stat.h>
#include <thread>
#include <vector>

namespace fs = std::filesystem;

static std::string Read(const fs::path &file) {
	std::ifstream in(file, std::ios::binary);
	if (!in) throw std::runtime_error("can't be read");
	return std::string(std::istreambuf_iterator<char>(in), {});
}

/// What a picture says of itself.
struct Frame {
	std::string scale, borders, outside;

	/// An SVG file says it in its root element; for a PNG file the same attributes stand in a .frame file beside it.
	explicit Frame(const fs::path &source) {
		bool isDrawn = source.extension() == ".svg";
		fs::path frame = fs::path(source).replace_extension(".frame");
		std::string text = isDrawn ? Read(source) : fs::exists(frame) ? "<frame " + Read(frame) + "/>" : "<frame/>";
		pugi::xml_document document;
		if (auto result = document.load_string(text.c_str()); !result) throw std::runtime_error(result.description());
		auto root = document.document_element();
		scale = root.attribute("data-scale").as_string(isDrawn ? "2" : "1");
		borders = Four(root.attribute("data-borders").value());
		outside = Four(root.attribute("data-outside").value());
	}

private:
	/// One number stands for all four edges.
	static std::string Four(const std::string &text) {
		std::istringstream words(text);
		std::vector<std::string> numbers(std::istream_iterator<std::string>(words), {});
		if (numbers.size() == 1) numbers.resize(4, numbers[0]);
		if (numbers.size() != 4) return "0 0 0 0";
		return numbers[0] + " " + numbers[1] + " " + numbers[2] + " " + numbers[3];
	}
};

static Bitmap Draw(const fs::path &source, double scale) {
	GError *error = nullptr;
	std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> svg(rsvg_handle_new_from_file(source.c_str(), &error),
	                                                           g_object_unref);
	auto check = [&](bool isGood) {
		if (!isGood) throw std::runtime_error(error ? error->message : "can't be drawn");
	};
	check(svg != nullptr);
	rsvg_handle_set_dpi(svg.get(), 96);
	RsvgRectangle box{};
	if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &box.width, &box.height)) {
		gboolean hasWidth, hasHeight, hasBox;
		RsvgLength width, height;
		rsvg_handle_get_intrinsic_dimensions(svg.get(), &hasWidth, &width, &hasHeight, &height, &hasBox, &box);
		box.x = box.y = 0;
	}
	int width = int(std::ceil(box.width * scale)), height = int(std::ceil(box.height * scale));
	if (width <= 0 || height <= 0) throw std::runtime_error("has no size");

	std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
	    cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
	std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()), cairo_destroy);
	cairo_scale(context.get(), scale, scale);
	check(rsvg_handle_render_document(svg.get(), context.get(), &box, &error));
	check(cairo_status(context.get()) == CAIRO_STATUS_SUCCESS);
	cairo_surface_flush(surface.get());

	// Colours are multiplied by their opacity there, but not here.
	Bitmap picture(width, height);
	for (int y = 0; y < height; y++) {
		auto row = reinterpret_cast<const uint32_t *>(cairo_image_surface_get_data(surface.get()) +
		                                              ptrdiff_t(y) * cairo_image_surface_get_stride(surface.get()));
		for (int x = 0; x < width; x++) {
			uint32_t alpha = row[x] >> 24;
			auto color = [&](int shift) {
				return uint8_t(alpha ? ((row[x] >> shift & 255) * 255 + alpha / 2) / alpha : 0);
			};
			picture.At(x, y) = {color(16), color(8), color(0), uint8_t(alpha)};
		}
	}
	return picture;
}

static Bitmap Open(const fs::path &source) {
	auto picture = Bitmap::FromPng(Read(source));
	if (!picture) throw std::runtime_error("is no PNG picture that can be read");
	return std::move(*picture);
}

/// A finished file bears its source's time, so that another source in its place is noticed even if that is older.
static bool IsDone(const fs::path &source, const fs::path &target) {
	auto time = [](const timespec &t) { return std::pair(t.tv_sec, t.tv_nsec); };
	struct stat from, to, packer;
	return stat(source.c_str(), &from) == 0 && stat(target.c_str(), &to) == 0 && stat("/proc/self/exe", &packer) == 0 &&
	       time(to.st_mtim) == time(from.st_mtim) && time(to.st_ctim) >= time(from.st_ctim) &&
	       time(to.st_ctim) >= time(packer.st_mtim);
}

/// Makes `name` in folder `to`. Returns what the index tells of it: nothing for a list.
static std::string Pack(const fs::path &source, const fs::path &to, const std::string &name) {
	std::string line;
	double scale = 0;
	bool isPicture = name.ends_with(PackedPicture::Ending);
	if (isPicture) {
		Frame frame(source);
		scale = std::atof(frame.scale.c_str());
		std::string path = name.substr(0, name.size() - PackedPicture::Ending.size());
		line = frame.scale + " " + frame.borders + " " + frame.outside + " " + path + "\n";
	}
	fs::path target = to / name, unfinished = target.string() + ".new"; // so that an interruption leaves no half file
	if (IsDone(source, target)) return line;
	fs::create_directories(target.parent_path());
	auto time = fs::last_write_time(source); // before it is read, as it may change meanwhile
	if (isPicture) {
		std::string packed = PackedPicture::Pack(source.extension() == ".svg" ? Draw(source, scale) : Open(source));
		std::ofstream file(unfinished, std::ios::binary);
		file << packed;
		file.close();
		if (packed.empty() || !file) throw std::runtime_error(packed.empty() ? "is too large" : "can't be written");
	} else
		fs::copy_file(source, unfinished, fs::copy_options::overwrite_existing);
	fs::last_write_time(unfinished, time);
	fs::rename(unfinished, target);
	return line;
}

int main(int count, char **arguments) {
	if (count != 3) {
		std::cerr << "usage: picturepacker FROM TO\n";
		return 2;
	}
	fs::path from = arguments[1], to = arguments[2];
	auto start = fs::file_time_type::clock::now();
	std::map<std::string, fs::path> sources; // by the name of what is made of them
	for (const auto &entry : fs::recursive_directory_iterator(from)) {
		fs::path name = entry.path().lexically_relative(from), ending = name.extension();
		if (ending == ".txt")
			sources[name] = entry.path();
		else if (ending == ".png") // it wins over an SVG file of the same name
			sources[name.replace_extension(PackedPicture::Ending)] = entry.path();
		else if (ending == ".svg")
			sources.try_emplace(name.replace_extension(PackedPicture::Ending), entry.path());
	}

	std::vector<std::pair<std::string, fs::path>> files(sources.begin(), sources.end());
	std::vector<std::string> lines(files.size());
	std::atomic<size_t> next = 0;
	std::atomic<bool> hasFailed = false;
	auto work = [&] {
		for (size_t i; (i = next++) < files.size();) {
			const auto &[name, source] = files[i];
			try {
				lines[i] = Pack(source, to, name);
			} catch (const std::exception &error) {
				hasFailed = true;
				std::cerr << source.string() + ": " + error.what() + "\n";
			}
		}
	};
	const char *jobs = std::getenv("JOBS"); // as many as the build may have
	int threads = jobs ? std::atoi(jobs) : int(std::thread::hardware_concurrency());
	std::vector<std::thread> workers(size_t(std::max(threads, 1)));
	for (auto &worker : workers) worker = std::thread(work);
	for (auto &worker : workers) worker.join();
	if (hasFailed) return 1;

	constexpr std::string_view Endings[] = {PackedPicture::Ending, ".png", ".txt", ".new"}; // PNG as earlier packers left
	std::vector<fs::path> old;
	for (const auto &entry : fs::recursive_directory_iterator(to))
		for (std::string_view ending : Endings)
			if (entry.path().extension() == ending && !sources.contains(entry.path().lexically_relative(to)))
				old.push_back(entry.path());
	for (const fs::path &file : old) fs::remove(file);

	// Last, as it tells the build that all is done: as of the start, since a source may have changed meanwhile.
	std::ofstream index(to / "index.new");
	for (const std::string &line : lines) index << line;
	index.close();
	if (!index) {
		std::cerr << (to / "index").string() << " can't be written\n";
		return 1;
	}
	fs::last_write_time(to / "index.new", start);
	fs::rename(to / "index.new", to / "index");
}
