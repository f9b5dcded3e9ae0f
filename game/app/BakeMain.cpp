/*
 * Copies one folder tree into another, replacing only files older than their source; wrong usage
 * returns 2.
 */
#include <filesystem>

int main(int count, char** arguments) {
    if (count != 3) return 2;
    std::filesystem::create_directories(arguments[2]);
    std::filesystem::copy(arguments[1], arguments[2],
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::update_existing);
    return 0;
}
