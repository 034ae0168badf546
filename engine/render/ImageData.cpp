#include <jpeglib.h>
#include <png.h>

#include <csetjmp>
#include <cstdio>

#include "engine/render/Texture.h"

namespace {
constexpr uint32_t SIDE_MAX = 8192;

void FlipRows(ImageData& image) {
    for (int32_t low = 0, high = image.height - 1; low < high; ++low, --high)
        std::swap_ranges(image.pixels.begin() + int64_t(low) * image.width,
                         image.pixels.begin() + int64_t(low + 1) * image.width,
                         image.pixels.begin() + int64_t(high) * image.width);
}

std::string DecodePngInto(std::span<const uint8_t> bytes, ImageData& image) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return png.message;
    if (png.width > SIDE_MAX || png.height > SIDE_MAX) {
        png_image_free(&png);
        return "too large";
    }
    png.format = PNG_FORMAT_RGBA;
    image.width = int32_t(png.width), image.height = int32_t(png.height);
    image.pixels.resize(size_t(png.width) * png.height);
    // A negative stride writes the last row first.
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), -image.width * 4, nullptr)) return png.message;
    return {};
}

struct JpegFailure {
    jpeg_error_mgr manager;
    jmp_buf back;
    char text[JMSG_LENGTH_MAX];
};

std::string DecodeJpegInto(std::span<const uint8_t> bytes, ImageData& image) {
    JpegFailure failure;
    jpeg_decompress_struct jpeg;
    jpeg.err = jpeg_std_error(&failure.manager);
    failure.manager.error_exit = [](j_common_ptr info) {
        auto* self = reinterpret_cast<JpegFailure*>(info->err);
        info->err->format_message(info, self->text);
        longjmp(self->back, 1);
    };
    failure.manager.output_message = [](j_common_ptr) {};
    if (setjmp(failure.back)) {
        jpeg_destroy_decompress(&jpeg);
        return failure.text;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, bytes.data(), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    if (jpeg.image_width > SIDE_MAX || jpeg.image_height > SIDE_MAX) {
        jpeg_destroy_decompress(&jpeg);
        return "too large";
    }
    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    image.width = int32_t(jpeg.output_width), image.height = int32_t(jpeg.output_height);
    image.pixels.resize(size_t(image.width) * image.height);
    while (jpeg.output_scanline < jpeg.output_height) {
        auto* row = reinterpret_cast<JSAMPROW>(&image.pixels[size_t(jpeg.output_scanline) * image.width]);
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    jpeg_destroy_decompress(&jpeg);
    FlipRows(image);
    return {};
}
}  // namespace

ImageData DecodeImage(std::span<const uint8_t> bytes, std::string_view name) {
    ImageData image;
    std::string failure = "neither PNG nor JPEG";
    if (bytes.size() >= 8 && png_sig_cmp(bytes.data(), 0, 8) == 0)
        failure = DecodePngInto(bytes, image);
    else if (bytes.size() >= 3 && bytes[0] == 0xff && bytes[1] == 0xd8)
        failure = DecodeJpegInto(bytes, image);
    if (failure.empty()) return image;
    LogError("the picture " + std::string(name) + " cannot be read: " + failure);
    return {};
}

std::vector<uint8_t> EncodePng(const ImageData& image) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = uint32_t(image.width), png.height = uint32_t(image.height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<uint8_t> bytes(size);
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, image.pixels.data(), -image.width * 4, nullptr)) {
        LogError(std::string("a picture cannot be written as PNG: ") + png.message);
        return {};
    }
    bytes.resize(size);
    return bytes;
}
