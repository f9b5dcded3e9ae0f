#include <gtest/gtest.h>

#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    const auto storage = std::filesystem::temp_directory_path() / ("zarvo-tests-" + std::to_string(getpid()));
    Files::UseStorage(storage);  // tests never touch the player's own files
    const int result = RUN_ALL_TESTS();
    SafeWriter::Delete(storage);
    const testing::UnitTest& run = *testing::UnitTest::GetInstance();
    std::printf("%d passed, %d failed\n", run.successful_test_count(), run.failed_test_count());
    return result;
}
