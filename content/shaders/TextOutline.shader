Velkor/UI/TextOutline
