// A place on disk: always absolute, with "/" between names.
#pragma once

#include <string>
#include <string_view>

class FolderPath;

class BasePath {
public:
    const std::string& ToPathString() const { return path; }
    std::string GetNormalizedPath() const;  // without a "/" at the end
    FolderPath GetParentFolder() const;

protected:
    explicit BasePath(std::string_view text) { SetPath(text); }
    void SetPath(std::string_view text);
    std::string LastName() const;
    std::string Joined(std::string_view relative) const;

private:
    std::string path;
};
