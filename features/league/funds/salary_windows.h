// The windows behind the page of wages.
#pragma once

#include <cstdint>

enum class SalaryType : int32_t { WEEKSALARY, JOBSALARY };
void ShowSalary(SalaryType type);
void ShowSalaryLog();
