// Record lists become plain structs with their field tables.
#include "schema/generator/kinds.h"
#include "schema/generator/record_lists.h"

void GenerateRecords(Job& job) { ParseRecords(job); }
